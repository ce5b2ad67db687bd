using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Makes an object of the 3D world focusable. Its colliders or its mesh, projected through the main camera, give it a
/// viewport rectangle, so the focus moves between world objects and UI controls alike.
/// </summary>
public sealed class NavigatableElement3D : NavigatableElement
{
    /// <summary>
    /// The collider that gives a focusable 3D object its rectangle on screen for focus navigation. Defaults to the
    /// first collider at or below the object.
    /// </summary>
    public Collider? collider;

    /// <summary>
    /// Further colliders that extend a focusable 3D object's rectangle on screen. They are measured in the transform of
    /// its main collider.
    /// </summary>
    public Collider[] additionalColliders = [];

    /// <summary>
    /// The renderer whose mesh bounds give a focusable 3D object its rectangle on screen when it has no collider.
    /// </summary>
    public OpaqueRenderer? meshFilter;

    /// <summary>Whether a focusable 3D object keeps the input focus when it moves off the screen.</summary>
    public bool selectOutsideOfScreenBounds;

    /// <summary>The camera through which a focusable 3D object is measured, or null for the main camera.</summary>
    public Camera? camera;

    Rectangle viewportRect;

    /// <summary>
    /// Returns the world object's rectangle in its camera's viewport. An object behind the camera gives a point
    /// beside the screen; without a camera, the last result is repeated.
    /// </summary>
    public override Rectangle GetViewportRect()
    {
        if ((camera ?? MainCamera.camera) is { } view) viewportRect = Measure(view);
        return viewportRect;
    }

    protected override void OnEnabled()
    {
        collider = collider.Alive ?? Object.GetInChildren<Collider>();
        if (collider is null)
            Log.Warning($"{Object.Name} does not have a correctly setup Collider. This will make it not navigatable.");

        base.OnEnabled();
    }

    Rectangle Measure(Camera camera)
    {
        var (owner, bounds) = GetShape();
        var centre = Vector3.Transform(bounds.Centre, owner.LocalToWorld);
        var fromCamera = centre - camera.Object.Position;

        // A perspective projection would mirror what lies behind the camera into the picture.
        if (Vector3.Dot(fromCamera, camera.Object.Forward) <= 0)
            return new(Vector3.Dot(fromCamera, camera.Object.Right) < 0 ? -1 : 2, 0.5f, 0, 0);

        if (collider.Alive is not { } main) return camera.GetViewportBounds(owner, bounds);

        var union = camera.GetViewportBounds(owner, main);
        foreach (var additional in additionalColliders)
        {
            if (additional.Exists()) union = Union(union, camera.GetViewportBounds(owner, additional));
        }

        return union;
    }

    /// <summary>
    /// Returns the local bounds of a focusable 3D object, with the scene object whose space they are in. They are those
    /// of its collider, else of its mesh, else a point.
    /// </summary>
    (SceneObject Owner, Bounds Bounds) GetShape()
    {
        if (collider.Alive is { } main) return (main.Object, main.LocalBounds);
        if (meshFilter.Alive is { Mesh: { } mesh } renderer) return (renderer.Object, mesh.Bounds);
        return (Object, default);
    }

    static Rectangle Union(Rectangle a, Rectangle b) => Rectangle.FromCorners(
        Vector2.Min(a.BottomLeft, b.BottomLeft), Vector2.Max(a.BottomLeft + a.Size, b.BottomLeft + b.Size));
}
