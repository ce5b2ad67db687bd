using Engine;

namespace Game;

/// <summary>Back where the focus came from: out of a group, or to the element before.</summary>
public sealed class SelectLastNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin is not NavigatableGroup group) return NavigatableBase.previousElement.Alive;
        return group.LastElementOutsideOfGroup.Alive is { IsNavigatableInParent: true } element ? element
            : group.PreviousNavigatableGroup.Alive is { IsNavigatableInParent: true } before ? before
            : null;
    }
}

/// <summary>Where a screen begins: the element with the lowest priority, and of several the first.</summary>
public sealed class LowestPriorityElement : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        NavigatableElement? lowest = null;
        foreach (var element in NavigatableBase.CurrentlyAvailable)
            if (element.IsNavigatableInParent && (lowest is null || element.Priority < lowest.Priority)) lowest = element;
        return lowest;
    }
}
