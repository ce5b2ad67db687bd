using System.Numerics;
using Engine;

namespace Framework;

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
/// A navigation strategy that searches in the pressed direction, but only in other groups than the one that asks.
/// </summary>
public sealed class GetNextDirectionInOtherGroup : GetNextDirection
{
    protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data)
    {
        var own = data.origin as NavigatableGroup ?? data.parent;
        return NavigatableBase.CurrentlyAvailable.Where(element => element.parent != own);
    }
}

/// <summary>
/// A navigation strategy that searches in the pressed direction, but only among elements of certain priorities.
/// </summary>
public sealed class GetNextDirectionInPriorityRange : GetNextDirection
{
    /// <summary>The lowest and the highest priority that an element may have.</summary>
    public int minPrio, maxPrio;

    protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
        NavigatableBase.CurrentlyAvailable.Where(element => element.Priority >= minPrio && element.Priority <= maxPrio);
}

/// <summary>
/// A navigation strategy that searches in the pressed direction, but only among elements of the priority of the one
/// that asks.
/// </summary>
public sealed class GetNextDirectionInSamePriority : GetNextDirection
{
    protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data)
    {
        int? own = data.origin?.Priority;
        return NavigatableBase.CurrentlyAvailable.Where(element => element.Priority == own);
    }
}

/// <summary>
/// A navigation strategy with one strategy for each of four directions. It does nothing for one that has none.
/// </summary>
public sealed class GetNext4Directions : NavigationBehavior
{
    public NavigationBehavior? up, right, down, left;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        var next = Get4Direction(data.direction) switch
        {
            MoveDirection.Up => up,
            MoveDirection.Right => right,
            MoveDirection.Down => down,
            MoveDirection.Left => left,
            _ => null,
        };
        return next?.GetNextNavigatable(data);
    }
}

/// <summary>
/// A navigation strategy with one strategy for each of eight directions. Without a direction it asks that for "right".
/// </summary>
public sealed class GetNext8Directions : NavigationBehavior
{
    public NavigationBehavior? up, upRight, right, downRight, down, downLeft, left, upLeft;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        var next = GetSector(data.direction, count: 8) switch
        {
            0 => right,
            1 => upRight,
            2 => up,
            3 => upLeft,
            4 => left,
            5 => downLeft,
            6 => down,
            _ => downRight,
        };
        return next?.GetNextNavigatable(data);
    }
}
