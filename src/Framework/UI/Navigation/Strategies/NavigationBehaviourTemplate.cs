using Engine;

namespace Framework;

/// <summary>An asset that is a navigation strategy, which several elements and groups can share.</summary>
public sealed class NavigationBehaviourTemplate : Asset
{
    public required NavigationBehavior navigationBehavior;
}

/// <summary>A navigation strategy that asks the one of an asset.</summary>
public sealed class ScriptableNavigationBehaviour : NavigationBehavior
{
    [NoCycles] public required NavigationBehaviourTemplate template;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        template.navigationBehavior.GetNextNavigatable(data);
}
