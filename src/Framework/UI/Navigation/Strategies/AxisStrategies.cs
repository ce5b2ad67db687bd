using Engine;

namespace Framework;

/// <summary>
/// Base class of the navigation strategies for rows and columns. They pick the nearest element along one axis, whatever
/// its place on the other, and nothing for a direction across it.
/// </summary>
public abstract class AxisNavigationBehavior(bool isVertical) : NavigationBehavior
{
    /// <summary>Whether the farthest element on the other side is picked when there is none ahead.</summary>
    public bool wrapAround;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (NavigatableBase.currentElement.Alive is not { } current) return null;

        float sign = Get4Direction(data.direction) switch
        {
            MoveDirection.Right when !isVertical => 1,
            MoveDirection.Left when !isVertical => -1,
            MoveDirection.Up when isVertical => 1,
            MoveDirection.Down when isVertical => -1,
            _ => 0,
        };
        float start = GetCoordinate(current);
        (NavigatableElement? Element, float Offset) ahead = (null, float.PositiveInfinity), behind = default;

        foreach (var candidate in GetCandidates(data))
        {
            if (!ShouldBeConsidered(candidate) || !candidate.IsOnScreen) continue;

            float offset = (GetCoordinate(candidate) - start) * sign;
            if (offset > 0 && offset < ahead.Offset) ahead = (candidate, offset);
            if (offset < behind.Offset) behind = (candidate, offset);
        }

        return ahead.Element ?? (wrapAround ? behind.Element : null);
    }

    protected virtual IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
        NavigatableBase.CurrentlyAvailable;

    float GetCoordinate(NavigatableElement element)
    {
        var centre = element.GetViewportRect().Centre;
        return isVertical ? centre.Y : centre.X;
    }
}

/// <summary>A navigation strategy that picks the nearest element to the left or right.</summary>
public class GetNextHorizontally() : AxisNavigationBehavior(isVertical: false);

/// <summary>A navigation strategy that picks the nearest member of a group to the left or right.</summary>
public sealed class GetNextHorizontallyInGroup : GetNextHorizontally
{
    protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
        data.Group?.GetNavigatables() ?? [];
}

/// <summary>A navigation strategy that picks the nearest element above or below.</summary>
public class GetNextVertically() : AxisNavigationBehavior(isVertical: true);

/// <summary>A navigation strategy for lists: picks the nearest member of a group above or below.</summary>
public sealed class GetNextVerticallyInGroup : GetNextVertically
{
    protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
        data.Group?.GetNavigatables() ?? [];
}
