using System.Numerics;

namespace Engine;

/// <summary>
/// The base class of collision shapes, for ray casts, overlap queries and trigger volumes; there are no dynamics. A
/// shape is defined in its object's local space and follows the object's transform, including non-uniform scale.
/// </summary>
public abstract class Collider : Component
{
    const int Stale = -1;

    Bounds worldBounds;
    Matrix4x4 worldToLocal;
    int cachedVersion = Stale;                  // the object's transform version for which the two above hold
    int triggerCheckVersion = Stale;            // the object's transform version at the last trigger update

    /// <summary>Whether the collider is a trigger volume, which reports overlaps and lets ray casts pass.</summary>
    public bool IsTrigger;

    /// <summary>The centre of the collision shape, in its object's local space.</summary>
    public Vector3 Centre { get; set => SetShapeField(ref field, value); }

    /// <summary>The axis-aligned bounding box of the collision shape, in world space.</summary>
    public Bounds Bounds
    {
        get
        {
            if (cachedVersion != Object.TransformVersion) UpdateCache();
            return worldBounds;
        }
    }

    /// <summary>The axis-aligned bounding box of the collision shape, in its object's local space.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>Raised on both when a solid collider enters a trigger volume, each getting the other one.</summary>
    public event Action<Collider>? OnTriggerEntered;

    /// <summary>
    /// Raised on both when a solid collider leaves a trigger volume, or when either is disabled or destroyed while
    /// they overlap. Each gets the other collider.
    /// </summary>
    public event Action<Collider>? OnTriggerExited;

    /// <summary>The collider's index in the collision world. Setting it forces a new check against triggers.</summary>
    internal int Index
    {
        get;
        set
        {
            field = value;
            triggerCheckVersion = Stale;
        }
    }

    /// <summary>Whether the collider's transform or shape changed since the previous trigger update.</summary>
    internal bool HasMoved { get; private set; }

    /// <summary>Returns the collider's closest point to a world position, or that position if it is inside.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        if (Bounds.IsEmpty) return Object.Position;

        var local = Vector3.Transform(point, worldToLocal);
        var closest = ClosestPointLocal(local);

        // Transforming an inside point back would move it by a rounding error.
        return closest == local ? point : Vector3.Transform(closest, Object.LocalToWorld);
    }

    /// <summary>Casts a world-space ray at this one collider. Only a ray that enters from outside hits.</summary>
    public bool Raycast(Ray ray, float length, out RayHit hit)
    {
        hit = default;
        if (Bounds.IsEmpty || Bounds.RayEntryDistance(ray.Origin, ray.Direction) > length) return false;

        // The local direction is not normalized, so that distances stay in world units.
        var origin = Vector3.Transform(ray.Origin, worldToLocal);
        var direction = Vector3.TransformNormal(ray.Direction, worldToLocal);
        float distance = RaycastLocal(origin, direction, out var localNormal);
        bool isInRange = distance >= 0 && distance <= length;
        if (!isInRange) return false;

        var normal = Vector3.Normalize(Vector3.TransformNormal(localNormal, Matrix4x4.Transpose(worldToLocal)));
        hit = new(this, ray.PointAt(distance), normal, distance);
        return true;
    }

    protected override void OnEnabled() => CollisionWorld.Add(this);
    protected override void OnDisabled() => CollisionWorld.Remove(this);

    /// <summary>Records whether the collider has moved since the last call. Called once a trigger update.</summary>
    internal void DetectMovement()
    {
        HasMoved = triggerCheckVersion != Object.TransformVersion;
        triggerCheckVersion = Object.TransformVersion;
        if (HasMoved) UpdateCache();
    }

    internal void RaiseTriggerEntered(Collider other) => OnTriggerEntered?.Invoke(other);
    internal void RaiseTriggerExited(Collider other) => OnTriggerExited?.Invoke(other);

    /// <summary>
    /// Intersects a local-space ray with the collision shape. Returns the entry distance in multiples of the direction,
    /// which is infinite or negative for a miss. The normal is not normalized.
    /// </summary>
    protected abstract float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal);

    /// <summary>Returns the point of the collision shape that is closest to a point, both in local space.</summary>
    protected abstract Vector3 ClosestPointLocal(Vector3 point);

    /// <summary>Assigns a field that the collision shape depends on, and invalidates the cached bounds.</summary>
    protected void SetShapeField<T>(ref T storage, T value)
    {
        storage = value;
        cachedVersion = Stale;
        triggerCheckVersion = Stale;
    }

    void UpdateCache()
    {
        cachedVersion = Object.TransformVersion;

        // An object that is scaled to zero along an axis has no inverse transform, and collides with nothing.
        bool isInvertible = Matrix4x4.Invert(Object.LocalToWorld, out worldToLocal);
        worldBounds = isInvertible ? LocalBounds.Transform(Object.LocalToWorld) : Bounds.Empty;
    }
}
