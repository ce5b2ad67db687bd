using System.Numerics;

namespace Engine;

/// <summary>
/// Computes the rectangles that UI elements and 3D objects cover on the screen, in viewport coordinates from (0, 0) at
/// the bottom left to (1, 1).
/// </summary>
public static class ViewportBounds
{
    /// <summary>The rectangle of the whole screen in viewport coordinates.</summary>
    public static readonly Rectangle FullViewport = new(0, 0, 1, 1);

    /// <summary>Returns the viewport rectangle of a UI element, or an empty one if it is on no canvas.</summary>
    public static Rectangle GetViewportBounds(this UIObject element)
    {
        if (element.Canvas is not { } canvas) return default;

        var local = element.Rectangle;
        return Rectangle.FromCorners(ToViewport(local.BottomLeft), ToViewport(local.BottomLeft + local.Size));

        Vector2 ToViewport(Vector2 point) => canvas.CanvasToScreen(element.LocalToCanvas(point)) / Screen.Size;
    }

    /// <summary>
    /// Returns the viewport rectangle that a collider's shape covers. Spheres and capsules are measured by their
    /// radius, other shapes by their bounding box.
    /// </summary>
    /// <param name="owner">The object whose transform places the shape; the collider may be on another.</param>
    public static Rectangle GetViewportBounds(this Camera camera, SceneObject owner, Collider collider)
    {
        switch (collider)
        {
            case SphereCollider sphere:
                return ProjectCapsule(camera, owner, sphere.Centre, sphere.Radius, halfSegment: default);
            case CapsuleCollider capsule:
                var halfSegment = capsule.Axis * (capsule.Height / 2 - capsule.Radius);
                return ProjectCapsule(camera, owner, capsule.Centre, capsule.Radius, halfSegment);
            default:
                return camera.GetViewportBounds(owner, collider.LocalBounds);
        }
    }

    /// <summary>Returns the viewport rectangle that a bounding box in an object's local space covers.</summary>
    public static Rectangle GetViewportBounds(this Camera camera, SceneObject owner, Bounds localBounds)
    {
        var min = new Vector2(float.PositiveInfinity);
        var max = new Vector2(float.NegativeInfinity);
        for (int i = 0; i < 8; i++)
        {
            var projected = Project(camera, Vector3.Transform(localBounds.GetCorner(i), owner.LocalToWorld));
            min = Vector2.Min(min, projected);
            max = Vector2.Max(max, projected);
        }
        return Rectangle.FromCorners(min, max);
    }

    // halfSegment runs from the capsule's centre to the centre of one of its caps.
    static Rectangle ProjectCapsule(Camera camera, SceneObject owner, Vector3 centre, float radius, Vector3 halfSegment)
    {
        var worldCentre = Vector3.Transform(centre, owner.LocalToWorld);
        var projectedCentre = Project(camera, worldCentre);
        var projectedSide = Project(camera, worldCentre + camera.Object.Right * radius * owner.MaxWorldScale);
        var projectedCap = Project(camera, worldCentre + Vector3.TransformNormal(halfSegment, owner.LocalToWorld));

        float radiusX = Vector2.Distance(projectedCentre, projectedSide);
        var halfSize = new Vector2(radiusX, radiusX * camera.Aspect) + Vector2.Abs(projectedCap - projectedCentre);
        return Rectangle.FromCorners(projectedCentre - halfSize, projectedCentre + halfSize);
    }

    static Vector2 Project(Camera camera, Vector3 worldPosition) => camera.ToViewport(worldPosition).AsVector2();
}
