using System.Numerics;

namespace Game;

/// <summary>A request to move the focus: the element or group that asks, and the pressed direction, if any.</summary>
public readonly record struct NavigationEventData(NavigatableBase origin, Vector2 direction = default)
{
    public NavigatableGroup? parent => origin.parent;

    /// <summary>
    /// The group of UI elements in which to look for the next focus: the one around the element or group that asks, or
    /// the asker itself if it is an outermost group.
    /// </summary>
    public NavigatableGroup? Group => parent ?? origin as NavigatableGroup;
}

/// <summary>Base class of the navigation strategies, which decide what gets the focus next.</summary>
public abstract class NavigationBehavior
{
    /// <summary>Returns the UI element or group to focus next, or null to leave the focus where it is.</summary>
    public abstract NavigatableBase? GetNextNavigatable(NavigationEventData data);

    /// <summary>
    /// Returns whether a focus navigation strategy may pick a UI element. By default, any that can take the focus.
    /// </summary>
    protected virtual bool ShouldBeConsidered(NavigatableElement candidate) => candidate.IsNavigatableInParent;
}
