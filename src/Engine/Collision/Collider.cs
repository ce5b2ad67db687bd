using System.Numerics;

namespace Engine;

/// <summary>
/// A shape on an object that rays, the pointer and other shapes can meet. Nothing is pushed or falls. Shapes are described
/// in the object's own frame and follow it, stretched as it is.
/// </summary>
public abstract class Collider : Component
{
    Bounds bounds;
    Matrix4x4 toLocal;
    int knownMoves = -1, notedMoves = -1;

    public Vector3 Centre { get; set => SetShapeField(ref field, value); }

    /// <summary>A volume that things can enter. Rays pass through it.</summary>
    public bool IsTrigger;

    /// <summary>Told to both when something comes into a trigger; each gets the other one.</summary>
    public event Action<Collider>? OnTriggerEntered;

    /// <summary>The opposite, also when one of the two is switched off or destroyed.</summary>
    public event Action<Collider>? OnTriggerExited;

    /// <summary>The box around the shape in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            if (knownMoves != Object.TransformVersion) Measure();
            return bounds;
        }
    }

    /// <summary>The box around the shape in the object's own frame.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>Its place in the list of all; whoever gets a new one is looked at anew.</summary>
    internal int Index { get; set => (field, notedMoves) = (value, -1); }

    /// <summary>Stands elsewhere, or is another shape, than when the triggers were last looked through.</summary>
    internal bool HasMoved { get; private set; }

    /// <summary>The point of the shape that is nearest to the given one: that itself, if it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        if (Bounds.IsEmpty) return Object.Position;
        var local = Vector3.Transform(point, toLocal);
        var closest = ClosestPointLocal(local);
        return closest == local ? point : Vector3.Transform(closest, Object.LocalToWorld);       // there and back, rounding would move it
    }

    /// <summary>Where a ray comes into the shape from outside.</summary>
    public bool Raycast(Ray ray, float length, out RayHit hit)
    {
        hit = default;
        if (Bounds.IsEmpty || Bounds.RayEntryDistance(ray.Origin, ray.Direction) > length) return false;
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);        // not of length 1, so distances stay those of the world
        float distance = RaycastLocal(Vector3.Transform(ray.Origin, toLocal), direction, out var normal);
        if (!(distance >= 0 && distance <= length)) return false;
        hit = new(this, ray.PointAt(distance), Vector3.Normalize(Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal))), distance);
        return true;
    }

    protected override void OnEnabled() => CollisionWorld.Add(this);
    protected override void OnDisabled() => CollisionWorld.Remove(this);

    /// <summary>How many times the direction lies between the origin and the shape; infinite or negative if it misses.</summary>
    private protected abstract float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal);
    private protected abstract Vector3 ClosestPointLocal(Vector3 point);

    internal void DetectMovement()
    {
        HasMoved = notedMoves != Object.TransformVersion;
        notedMoves = Object.TransformVersion;
        if (HasMoved) Measure();
    }

    internal void RaiseTriggerEntered(Collider other) => OnTriggerEntered?.Invoke(other);
    internal void RaiseTriggerExited(Collider other) => OnTriggerExited?.Invoke(other);

    /// <summary>For whatever the shape depends on.</summary>
    private protected void SetShapeField<T>(ref T part, T value)
    {
        part = value;
        knownMoves = notedMoves = -1;
    }

    void Measure()
    {
        knownMoves = Object.TransformVersion;
        bounds = Matrix4x4.Invert(Object.LocalToWorld, out toLocal) ? LocalBounds.Transform(Object.LocalToWorld) : Bounds.Empty;     // squeezed flat, it is gone
    }
}

/// <summary>Where a ray came into a collider, and which way the surface looks there.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
