using Engine;

namespace Game;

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

/// <summary>
/// A navigation strategy that picks the usable element with the lowest priority, the earliest enabled on a tie. It
/// gives a screen its initial focus.
/// </summary>
public class LowestPriorityElement : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        NavigatableElement? lowest = null;

        // No foreach, which would allocate: this runs every frame while nothing can be focused.
        for (int i = 0; i < NavigatableBase.CurrentlyAvailable.Count; i++)
        {
            var element = NavigatableBase.CurrentlyAvailable[i];
            bool isLower = lowest is null || element.Priority < lowest.Priority;
            if (isLower && ShouldBeConsidered(element)) lowest = element;
        }

        return lowest;
    }
}
