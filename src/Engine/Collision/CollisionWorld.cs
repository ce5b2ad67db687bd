using System.Numerics;

namespace Engine;

/// <summary>
/// Finds colliders: along a ray, around a point, or in a trigger. Layers are chosen by bits: <c>1 &lt;&lt; 9</c> is layer 9 alone.
/// </summary>
public static class CollisionWorld
{
    public const uint AllLayers = uint.MaxValue;

    static readonly List<Collider> colliders = [];
    static readonly HashSet<(Collider Trigger, Collider Guest)> meetings = [];

    /// <summary>The nearest thing that the ray meets.</summary>
    public static bool Raycast(Ray ray, out RayHit hit, float length = float.MaxValue, uint layers = AllLayers)
    {
        hit = default;
        foreach (var collider in colliders)
            if (IsSolid(collider, layers) && collider.Raycast(ray, length, out var found)) (hit, length) = (found, found.Distance);
        return hit.Collider is not null;
    }

    /// <summary>Everything that the ray meets.</summary>
    /// <param name="hits">Emptied, then filled from near to far.</param>
    public static void RaycastAll(Ray ray, List<RayHit> hits, float length = float.MaxValue, uint layers = AllLayers)
    {
        hits.Clear();
        foreach (var collider in colliders)
            if (IsSolid(collider, layers) && collider.Raycast(ray, length, out var hit)) hits.Add(hit);
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    /// <summary>Some collider, solid or trigger, that reaches into the sphere.</summary>
    public static Collider? OverlapSphere(Vector3 centre, float radius, uint layers = AllLayers)
    {
        foreach (var collider in colliders)
            if (IsIn(collider, layers) && Vector3.DistanceSquared(collider.ClosestPoint(centre), centre) <= radius * radius) return collider;
        return null;
    }

    internal static void Add(Collider collider)
    {
        collider.Index = colliders.Count;
        colliders.Add(collider);
    }

    internal static void Remove(Collider collider)
    {
        colliders[collider.Index] = colliders[^1];
        colliders[collider.Index].Index = collider.Index;
        colliders.RemoveAt(colliders.Count - 1);
        foreach (var meeting in meetings)
            if (meeting.Trigger == collider || meeting.Guest == collider) Part(meeting);
    }

    /// <summary>Looks who has come into a trigger since the last step, and who has left one.</summary>
    internal static void UpdateTriggers()
    {
        foreach (var meeting in meetings)
            if (!AreTogether(meeting.Trigger, meeting.Guest)) Part(meeting);
        foreach (var collider in colliders) collider.DetectMovement();
        for (int i = 0; i < colliders.Count; i++)                   // by index: whoever is told may switch others on or off
            for (int j = 0; j < colliders.Count && i < colliders.Count && colliders[i].IsTrigger; j++)
                if (!colliders[j].IsTrigger && (colliders[i].HasMoved || colliders[j].HasMoved)) Meet((colliders[i], colliders[j]));
    }

    static void Meet((Collider Trigger, Collider Guest) meeting)
    {
        if (!AreTogether(meeting.Trigger, meeting.Guest) || !meetings.Add(meeting)) return;
        Log.Guard(meeting, static pair => pair.Trigger.RaiseTriggerEntered(pair.Guest));
        Log.Guard(meeting, static pair => pair.Guest.RaiseTriggerEntered(pair.Trigger));
    }

    static void Part((Collider Trigger, Collider Guest) meeting)
    {
        if (!meetings.Remove(meeting)) return;
        Log.Guard(meeting, static pair => pair.Trigger.RaiseTriggerExited(pair.Guest));
        Log.Guard(meeting, static pair => pair.Guest.RaiseTriggerExited(pair.Trigger));
    }

    /// <summary>Goes to and fro between the shapes, always to the nearest point: that ends where they touch, if they do.</summary>
    static bool AreTogether(Collider a, Collider b)
    {
        if (!a.Bounds.Overlaps(b.Bounds)) return false;
        var point = b.Bounds.Centre;
        for (int i = 0; i < 10; i++)
        {
            var across = a.ClosestPoint(point);
            point = b.ClosestPoint(across);
            if (Vector3.DistanceSquared(across, point) < 1e-4f) return true;
        }
        return false;
    }

    static bool IsIn(Collider collider, uint layers) => (layers >> collider.Object.Layer & 1) != 0;
    static bool IsSolid(Collider collider, uint layers) => !collider.IsTrigger && IsIn(collider, layers);
}
