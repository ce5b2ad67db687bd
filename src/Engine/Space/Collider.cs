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

    public Vector3 Centre { get; set => Change(ref field, value); }

    /// <summary>A volume that things can enter. Rays pass through it.</summary>
    public bool IsTrigger;

    /// <summary>Told to both when something comes into a trigger; each gets the other one.</summary>
    public event Action<Collider>? OnTriggerEntered;

    /// <summary>The opposite, also when one of the two is switched off or destroyed.</summary>
    public event Action<Collider>? OnTriggerLeft;

    /// <summary>The box around the shape in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            if (knownMoves != Object.Moves) Measure();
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
        var closest = Closest(local);
        return closest == local ? point : Vector3.Transform(closest, Object.ToWorld);       // there and back, rounding would move it
    }

    /// <summary>Where a ray comes into the shape from outside.</summary>
    public bool Meets(Ray ray, float length, out RayHit hit)
    {
        hit = default;
        if (Bounds.IsEmpty || Bounds.Enter(ray.Origin, ray.Direction) > length) return false;
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);        // not of length 1, so distances stay those of the world
        float distance = Enter(Vector3.Transform(ray.Origin, toLocal), direction, out var normal);
        if (!(distance >= 0 && distance <= length)) return false;
        hit = new(this, ray.At(distance), Vector3.Normalize(Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal))), distance);
        return true;
    }

    protected override void OnEnabled() => Space.Add(this);
    protected override void OnDisabled() => Space.Remove(this);

    /// <summary>How many times the direction lies between the origin and the shape; infinite or negative if it misses.</summary>
    private protected abstract float Enter(Vector3 origin, Vector3 direction, out Vector3 normal);
    private protected abstract Vector3 Closest(Vector3 point);

    internal void NoteMove()
    {
        HasMoved = notedMoves != Object.Moves;
        notedMoves = Object.Moves;
        if (HasMoved) Measure();
    }

    internal void TellEntered(Collider other) => OnTriggerEntered?.Invoke(other);
    internal void TellLeft(Collider other) => OnTriggerLeft?.Invoke(other);

    /// <summary>For whatever the shape depends on.</summary>
    private protected void Change<T>(ref T part, T value)
    {
        part = value;
        knownMoves = notedMoves = -1;
    }

    void Measure()
    {
        knownMoves = Object.Moves;
        bounds = Matrix4x4.Invert(Object.ToWorld, out toLocal) ? LocalBounds.Transform(Object.ToWorld) : Bounds.None;     // squeezed flat, it is gone
    }
}

/// <summary>Where a ray came into a collider, and which way the surface looks there.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
