using System.Numerics;
using Engine;

namespace Game;

/// <summary>The nearest element in the direction; from the last one round to the farthest at the other end.</summary>
public class GetNextDirection : NavigationBehavior
{
    public bool wrapAround = true, onlyVisible = true;
    public float maxAngleDeviation = 60;        // degrees to either side of the direction

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (NavigatableBase.currentElement.Alive is not { } current || data.direction == default) return null;
        var direction = Vector2.Normalize(data.direction * new Vector2(1, Screen.Size.Y / Screen.Size.X));
        var start = current.GetViewportRect().Centre;
        float leastCosine = MathF.Cos(maxAngleDeviation * MathF.PI / 180), bestAhead = 0, bestBehind = 0;
        NavigatableElement? ahead = null, behind = null;
        foreach (var candidate in GetCandidates(data))
        {
            if (!candidate.IsNavigatableInParent) continue;
            var place = candidate.GetViewportRect();
            var way = place.Centre - start;
            float distance = way.Length(), cosine = Vector2.Dot(direction, way) / distance;
            bool isAside = !(MathF.Abs(cosine) >= leastCosine);         // so is what lies right here: it has no cosine
            if (isAside || onlyVisible && !place.Overlaps(ViewportBounds.FullViewport)) continue;
            float score = cosine > 0 ? cosine * cosine * cosine / (distance * distance) : wrapAround ? -cosine * distance * distance : 0;
            if (cosine > 0 && score > bestAhead) (bestAhead, ahead) = (score, candidate);
            if (cosine < 0 && score > bestBehind) (bestBehind, behind) = (score, candidate);
        }
        return ahead ?? behind;
    }

    protected virtual IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) => NavigatableBase.CurrentlyAvailable;
}

/// <summary>The same, but never out of the group.</summary>
public sealed class GetNextInGroup : GetNextDirection
{
    protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) => data.Group?.GetNavigatables() ?? [];
}

/// <summary>The next line of a list, however far aside it lies. Sideways there is nothing.</summary>
public sealed class GetNextVerticallyInGroup : NavigationBehavior
{
    public bool wrapAround;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (NavigatableBase.currentElement.Alive is not { } current || data.Group is not { } members) return null;
        float sign = NavigatableBase.CalculateMoveDirection(data.direction) switch { MoveDirection.Up => 1, MoveDirection.Down => -1, _ => 0 };
        float start = current.GetViewportRect().Centre.Y, nearest = float.PositiveInfinity, farthest = 0;
        NavigatableElement? ahead = null, behind = null;
        foreach (var candidate in members.GetNavigatables())
        {
            var place = candidate.GetViewportRect();
            if (!candidate.IsNavigatableInParent || !place.Overlaps(ViewportBounds.FullViewport)) continue;
            float way = (place.Centre.Y - start) * sign;
            if (way > 0 && way < nearest) (nearest, ahead) = (way, candidate);
            if (way < farthest) (farthest, behind) = (way, candidate);
        }
        return ahead ?? (wrapAround ? behind : null);
    }
}
