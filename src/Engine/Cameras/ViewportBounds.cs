using System.Numerics;

namespace Engine;

/// <summary>What things take up in a camera's picture: rectangles from 0, 0 at its lower left to 1, 1.</summary>
public static class ViewportBounds
{
    /// <summary>All of the picture.</summary>
    public static readonly Rectangle FullViewport = new(0, 0, 1, 1);

    /// <summary>Parts of the interface lie on the picture that fills the window.</summary>
    public static Rectangle GetViewportBounds(this UIObject element)
    {
        if (element.Canvas is not { } canvas) return default;
        var place = element.Rectangle;
        return Rectangle.FromCorners(ToPicture(place.BottomLeft), ToPicture(place.BottomLeft + place.Size));

        Vector2 ToPicture(Vector2 point) => canvas.CanvasToScreen(element.LocalToCanvas(point)) / Screen.Size;
    }

    /// <summary>A sphere and a capsule are measured by their radius, everything else by the box around it.</summary>
    /// <param name="thing">Whose place counts; the collider may belong to another object.</param>
    public static Rectangle GetViewportBounds(this Camera camera, SceneObject thing, Collider collider) => collider switch
    {
        SphereCollider sphere => camera.GetViewportBounds(thing, sphere.Centre, sphere.Radius, line: default),
        CapsuleCollider capsule => camera.GetViewportBounds(thing, capsule.Centre, capsule.Radius, capsule.Axis * (capsule.Height / 2 - capsule.Radius)),
        _ => camera.GetViewportBounds(thing, collider.LocalBounds),
    };

    /// <param name="box">In the thing's own frame.</param>
    public static Rectangle GetViewportBounds(this Camera camera, SceneObject thing, Bounds box)
    {
        Vector2 low = new(float.PositiveInfinity), high = new(float.NegativeInfinity);
        for (int corner = 0; corner < 8; corner++)
        {
            var side = new Vector3(corner & 1, corner >> 1 & 1, corner >> 2);
            var place = camera.ToViewport(Vector3.Transform(box.Min + box.Size * side, thing.LocalToWorld));
            (low, high) = (Vector2.Min(low, new(place.X, place.Y)), Vector2.Max(high, new(place.X, place.Y)));
        }
        return Rectangle.FromCorners(low, high);
    }

    /// <param name="line">From the centre to the middle of a round end.</param>
    static Rectangle GetViewportBounds(this Camera camera, SceneObject thing, Vector3 centre, float radius, Vector3 line)
    {
        var middle = Vector3.Transform(centre, thing.LocalToWorld);
        var shown = Flat(camera.ToViewport(middle));
        float across = Vector2.Distance(shown, Flat(camera.ToViewport(middle + camera.Object.Right * radius * thing.MaxWorldScale)));
        var half = new Vector2(across, across * camera.Aspect) + Vector2.Abs(Flat(camera.ToViewport(middle + Vector3.TransformNormal(line, thing.LocalToWorld))) - shown);
        return Rectangle.FromCorners(shown - half, shown + half);

        static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
    }
}
