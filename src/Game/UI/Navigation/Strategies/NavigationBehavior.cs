using System.Numerics;

namespace Game;

/// <summary>A wish to move the focus: from where, and in which direction, if any.</summary>
public readonly record struct NavigationEventData(NavigatableBase origin, Vector2 direction = default)
{
    public NavigatableGroup? parent => origin.parent;

    /// <summary>The group around the origin, or the origin itself if it is the outermost one.</summary>
    public NavigatableGroup? Group => parent ?? origin as NavigatableGroup;
}

/// <summary>Answers one question: what gets the focus next? Nothing stands for leaving it where it is.</summary>
public abstract class NavigationBehavior
{
    public abstract NavigatableBase? GetNextNavigatable(NavigationEventData data);
}
