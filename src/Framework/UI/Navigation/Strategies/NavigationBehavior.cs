using System.Numerics;
using Engine;

namespace Framework;

/// <summary>A request to move the focus: the element or group that asks and the pressed direction, if any.</summary>
public readonly record struct NavigationEventData(NavigatableBase? origin, Vector2 direction = default)
{
    public NavigatableGroup? parent => origin?.parent;

    /// <summary>
    /// The group of UI elements in which to look for the next focus: the one around the element or group that asks, or
    /// the asker itself if it is an outermost group.
    /// </summary>
    public NavigatableGroup? Group => parent ?? origin as NavigatableGroup;
}

/// <summary>
/// Base class of the navigation strategies, which decide what gets the focus next. Content can name every kind that
/// needs no reference to an element of a screen.
/// </summary>
public abstract class NavigationBehavior
{
    const float MinSquaredLength = 0.1f;        // a shorter direction is none

    /// <summary>Returns the UI element or group to focus next, or null to leave the focus where it is.</summary>
    public abstract NavigatableBase? GetNextNavigatable(NavigationEventData data);

    /// <summary>
    /// Reduces a direction vector to right, up, left or down, whose sectors begin at their clockwise ends. A short
    /// vector gives none.
    /// </summary>
    public static MoveDirection Get4Direction(Vector2 direction)
    {
        if (direction.LengthSquared() < MinSquaredLength) return MoveDirection.None;

        return GetSector(direction, count: 4) switch
        {
            0 => MoveDirection.Right,
            1 => MoveDirection.Up,
            2 => MoveDirection.Left,
            _ => MoveDirection.Down,
        };
    }

    /// <summary>
    /// Returns in which of a number of equal sectors a direction lies, counted counter-clockwise from the one around
    /// "right".
    /// </summary>
    protected static int GetSector(Vector2 direction, int count)
    {
        float turns = MathF.Atan2(direction.Y, direction.X) / MathF.Tau;
        return Mathg.Modulo((int)MathF.Floor(turns * count + 0.5f), count);
    }

    /// <summary>
    /// Returns whether a focus navigation strategy may pick an element or group. By default, any that can take the
    /// focus.
    /// </summary>
    protected virtual bool ShouldBeConsidered(NavigatableBase candidate) => candidate.IsNavigatableInParent;
}
