using Engine;

namespace Framework;

/// <summary>
/// A navigation strategy that goes back: from a group to where the focus was before entering it, from an element to the
/// previously focused element.
/// </summary>
public sealed class SelectLastNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin is not NavigatableGroup group) return NavigatableBase.previousElement.Alive;
        if (group.LastElementOutsideOfGroup.Alive is { IsNavigatableInParent: true } element) return element;
        if (group.PreviousNavigatableGroup.Alive is { IsNavigatableInParent: true } previous) return previous;
        return null;
    }
}

/// <summary>A navigation strategy that picks the first of some elements and groups that can take the focus.</summary>
public sealed class SelectFirstThatIsNavigatable : NavigationBehavior
{
    public NavigatableReference[] navigatables = [];

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        foreach (var reference in navigatables)
        {
            if (reference.Find() is { } navigatable && ShouldBeConsidered(navigatable)) return navigatable;
        }
        return null;
    }
}

/// <summary>A navigation strategy that picks the gamepad's cursor of a shop day, unless it is switched off.</summary>
public sealed class SelectLocationCursorNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        LocationControllerCursor.Instance?.Get<NavigatableElement>();
}

/// <summary>A navigation strategy that picks the group around the element or group that asks.</summary>
public sealed class SelectParent : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) => data.parent;
}
