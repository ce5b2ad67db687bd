using System.Numerics;

namespace Framework;

/// <summary>A navigation strategy of a group that picks its default member.</summary>
public sealed class DefaultGroupNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        data.origin is NavigatableGroup group ? group.Default() : data.origin;
}

/// <summary>
/// A navigation strategy of a group that picks the member which had the focus last, or else the default one.
/// </summary>
public sealed class LastOrDefaultGroupNavigationBehaviour : NavigationBehavior
{
    /// <summary>Whether the last or the default member is picked although it cannot take the focus.</summary>
    public bool ignoreNavigatabilityLast, ignoreNavigatabilityDefault;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        data.origin is NavigatableGroup group
            ? group.LastOrDefault(ignoreNavigatabilityLast, ignoreNavigatabilityDefault)
            : data.origin;
}

/// <summary>A navigation strategy of a group that picks its first member that can take the focus.</summary>
public sealed class GetFirstInGroupNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        (data.origin as NavigatableGroup)?.GetFirst();
}

/// <summary>
/// A navigation strategy that picks the group with the highest priority above 0, other than the one that asks.
/// </summary>
public sealed class HighestPriorityGroupNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        NavigatableBase.CurrentlyAvailableGroups
            .Where(group => group != data.origin && group.Priority > 0 && ShouldBeConsidered(group))
            .MaxBy(static group => group.Priority);
}

/// <summary>
/// A navigation strategy that picks the group with the lowest priority, other than the one that asks.
/// </summary>
public sealed class LowestPriorityGroupNavigationBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        NavigatableBase.CurrentlyAvailableGroups
            .Where(group => group != data.origin && ShouldBeConsidered(group))
            .MinBy(static group => group.Priority);
}

/// <summary>A navigation strategy that picks the first group of a priority.</summary>
public sealed class SelectGroupOfPriorityNavigationBehaviour : NavigationBehavior
{
    public int priority;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        NavigatableBase.CurrentlyAvailableGroups
            .FirstOrDefault(group => group.Priority == priority && ShouldBeConsidered(group));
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
            bool isFirst = lowest is null || IsBefore(element, lowest);
            if (isFirst && element != data.origin && ShouldBeConsidered(element)) lowest = element;
        }

        return lowest;
    }

    /// <summary>Returns whether an element is picked rather than one that was enabled earlier.</summary>
    protected virtual bool IsBefore(NavigatableElement element, NavigatableElement earlier) =>
        element.Priority < earlier.Priority;
}

/// <summary>
/// A navigation strategy that picks the element on the screen with the lowest priority, the nearest to the middle on a
/// tie. It rescues a focus that has left the screen.
/// </summary>
public sealed class LowestPriorityElementOnScreen : LowestPriorityElement
{
    protected override bool ShouldBeConsidered(NavigatableBase candidate) =>
        base.ShouldBeConsidered(candidate) && candidate is NavigatableElement { IsOnScreen: true };

    protected override bool IsBefore(NavigatableElement element, NavigatableElement earlier) =>
        element.Priority == earlier.Priority
            ? GetDistanceToMiddle(element) < GetDistanceToMiddle(earlier)
            : base.IsBefore(element, earlier);

    static float GetDistanceToMiddle(NavigatableElement element) =>
        Vector2.Distance(element.GetViewportRect().Centre, new(0.5f));
}

/// <summary>
/// A navigation strategy that picks the element or the group with the lowest priority, and the group on a tie.
/// </summary>
public sealed class LowestPriorityNavigatable : NavigationBehavior
{
    readonly LowestPriorityElement elements = new();
    readonly LowestPriorityGroupNavigationBehaviour groups = new();

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        var element = elements.GetNextNavigatable(default);
        var group = groups.GetNextNavigatable(default);
        return group is null || element?.Priority < group.Priority ? element : group;
    }
}
