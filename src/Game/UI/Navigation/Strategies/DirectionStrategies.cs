using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A navigation strategy that picks the element lying closest and most directly in the pressed direction. With none
/// there, it wraps around to the farthest element in the opposite direction.
/// </summary>
public class GetNextDirection : NavigationBehavior
{
    public bool wrapAround = true;

    /// <summary>Whether directional focus navigation skips UI elements that are off screen.</summary>
    public bool onlyVisible = true;

    /// <summary>
    /// Half the opening angle, in degrees, of the cone around the pressed direction in which the next UI element to
    /// focus is sought.
    /// </summary>
    public float maxAngleDeviation = 60;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (NavigatableBase.currentElement.Alive is not { } current || data.direction == default) return null;

        var direction = Vector2.Normalize(data.direction * new Vector2(1, Screen.Size.Y / Screen.Size.X));
        var start = current.GetViewportRect().Centre;
        float minCosine = MathF.Cos(float.DegreesToRadians(maxAngleDeviation));
        (NavigatableElement? Element, float Score) ahead = default, behind = default;

        foreach (var candidate in GetCandidates(data))
        {
            if (!ShouldBeConsidered(candidate) || onlyVisible && !candidate.IsOnScreen) continue;

            var offset = candidate.GetViewportRect().Centre - start;
            float distance = offset.Length();
            float cosine = Vector2.Dot(direction, offset) / distance;
            bool isInCone = MathF.Abs(cosine) >= minCosine;         // false at distance 0, where the cosine is NaN
            if (!isInCone) continue;

            // Each score is positive only on its own side of the start.
            float aheadScore = cosine * cosine * cosine / (distance * distance);
            float behindScore = -cosine * distance * distance;
            if (aheadScore > ahead.Score) ahead = (candidate, aheadScore);
            if (behindScore > behind.Score) behind = (candidate, behindScore);
        }

        return ahead.Element ?? (wrapAround ? behind.Element : null);
    }

    protected virtual IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
        NavigatableBase.CurrentlyAvailable;
}

/// <summary>
/// A navigation strategy that searches in the pressed direction, but only among the members of a group.
/// </summary>
public sealed class GetNextInGroup : GetNextDirection
{
    protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
        data.Group?.GetNavigatables() ?? [];
}

/// <summary>
/// A navigation strategy for lists: picks the nearest group member above or below, whatever its horizontal position.
/// Left and right find nothing.
/// </summary>
public sealed class GetNextVerticallyInGroup : NavigationBehavior
{
    public bool wrapAround;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (NavigatableBase.currentElement.Alive is not { } current || data.Group is not { } group) return null;

        float sign = NavigatableBase.CalculateMoveDirection(data.direction) switch
        {
            MoveDirection.Up => 1,
            MoveDirection.Down => -1,
            _ => 0,
        };
        float start = current.GetViewportRect().Centre.Y;
        (NavigatableElement? Element, float Offset) ahead = (null, float.PositiveInfinity), behind = default;

        foreach (var candidate in group.GetNavigatables())
        {
            if (!ShouldBeConsidered(candidate) || !candidate.IsOnScreen) continue;

            float offset = (candidate.GetViewportRect().Centre.Y - start) * sign;
            if (offset > 0 && offset < ahead.Offset) ahead = (candidate, offset);
            if (offset < behind.Offset) behind = (candidate, offset);
        }

        return ahead.Element ?? (wrapAround ? behind.Element : null);
    }
}
