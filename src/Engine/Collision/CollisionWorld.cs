using System.Numerics;

namespace Engine;

/// <summary>
/// Holds all enabled colliders, answers ray casts and overlap queries against them, and raises trigger events.
/// Queries filter by a layer mask with one bit for each layer: <c>1 &lt;&lt; 9</c> selects only layer 9.
/// </summary>
public static class CollisionWorld
{
    public const uint AllLayers = uint.MaxValue;

    const int MaxOverlapIterations = 10;
    const float ContactDistanceSquared = 1e-4f;     // shapes that are less than a centimetre apart touch

    static readonly List<Collider> colliders = [];
    static readonly HashSet<(Collider Trigger, Collider Other)> overlaps = [];

    /// <summary>Casts a ray against all solid colliders and finds the nearest hit. Triggers are ignored.</summary>
    public static bool Raycast(Ray ray, out RayHit hit, float length = float.MaxValue, uint layers = AllLayers)
    {
        hit = default;
        foreach (var collider in colliders)
        {
            if (!BlocksRays(collider, layers) || !collider.Raycast(ray, length, out var nearer)) continue;
            hit = nearer;
            length = nearer.Distance;
        }
        return hit.Collider is not null;
    }

    /// <summary>Casts a ray against all solid colliders and collects every hit. Triggers are ignored.</summary>
    /// <param name="hits">Cleared, then filled with the hits from near to far.</param>
    public static void RaycastAll(Ray ray, List<RayHit> hits, float length = float.MaxValue, uint layers = AllLayers)
    {
        hits.Clear();
        foreach (var collider in colliders)
        {
            if (BlocksRays(collider, layers) && collider.Raycast(ray, length, out var hit)) hits.Add(hit);
        }
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    /// <summary>Returns any one collider, solid or trigger, that overlaps a sphere, or null if none does.</summary>
    public static Collider? OverlapSphere(Vector3 centre, float radius, uint layers = AllLayers)
    {
        foreach (var collider in colliders)
        {
            if (!collider.Object.IsInLayer(layers)) continue;
            if (Vector3.DistanceSquared(collider.ClosestPoint(centre), centre) <= radius * radius) return collider;
        }
        return null;
    }

    internal static void Add(Collider collider)
    {
        collider.Index = colliders.Count;
        colliders.Add(collider);
    }

    /// <summary>Removes a collider from the collision world, and raises exit events for its overlaps.</summary>
    internal static void Remove(Collider collider)
    {
        var last = colliders[^1];
        colliders[collider.Index] = last;
        last.Index = collider.Index;
        colliders.RemoveAt(colliders.Count - 1);

        foreach (var pair in overlaps)
        {
            if (pair.Trigger == collider || pair.Other == collider) EndOverlap(pair);
        }
    }

    /// <summary>Raises events for the colliders that entered or left a trigger volume since the last call.</summary>
    internal static void UpdateTriggers()
    {
        foreach (var pair in overlaps)
        {
            if (!AreOverlapping(pair.Trigger, pair.Other)) EndOverlap(pair);
        }

        foreach (var collider in colliders) collider.DetectMovement();

        // Listeners may enable or disable colliders, so the list is indexed and checked anew for every pair.
        for (int i = 0; i < colliders.Count; i++)
        {
            for (int j = 0; j < colliders.Count && IsTriggerAt(i); j++)
            {
                Collider trigger = colliders[i], other = colliders[j];
                if (!other.IsTrigger && (trigger.HasMoved || other.HasMoved)) BeginOverlapIfNew((trigger, other));
            }
        }

        static bool IsTriggerAt(int index) => index < colliders.Count && colliders[index].IsTrigger;
    }

    static void BeginOverlapIfNew((Collider Trigger, Collider Other) pair)
    {
        if (!AreOverlapping(pair.Trigger, pair.Other) || !overlaps.Add(pair)) return;

        Log.Guard(pair, static pair => pair.Trigger.RaiseTriggerEntered(pair.Other));
        Log.Guard(pair, static pair => pair.Other.RaiseTriggerEntered(pair.Trigger));
    }

    static void EndOverlap((Collider Trigger, Collider Other) pair)
    {
        if (!overlaps.Remove(pair)) return;

        Log.Guard(pair, static pair => pair.Trigger.RaiseTriggerExited(pair.Other));
        Log.Guard(pair, static pair => pair.Other.RaiseTriggerExited(pair.Trigger));
    }

    /// <summary>
    /// Tests whether two colliders overlap, by alternating projection: moving to the closest point of each shape in
    /// turn converges on a point that both share, if convex shapes have one.
    /// </summary>
    static bool AreOverlapping(Collider a, Collider b)
    {
        if (!a.Bounds.Overlaps(b.Bounds)) return false;

        var pointInB = b.Bounds.Centre;
        for (int i = 0; i < MaxOverlapIterations; i++)
        {
            var pointInA = a.ClosestPoint(pointInB);
            pointInB = b.ClosestPoint(pointInA);
            if (Vector3.DistanceSquared(pointInA, pointInB) < ContactDistanceSquared) return true;
        }
        return false;
    }

    static bool BlocksRays(Collider collider, uint layers) =>
        !collider.IsTrigger && collider.Object.IsInLayer(layers);
}
