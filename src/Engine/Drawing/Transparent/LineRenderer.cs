using System.Numerics;

namespace Engine;

/// <summary>Draws a polyline as camera-facing ribbons of constant width, for threads, wires or routes.</summary>
public sealed class LineRenderer : TransparentRenderer
{
    /// <summary>The width in metres of the ribbon that the line renderer draws.</summary>
    public float Width = 0.01f;

    public Colour Colour = Colour.Black;

    /// <summary>The points of the polyline in the object's local space.</summary>
    public List<Vector3> Points { get; init; } = [];

    public override Bounds Bounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var point in Points) bounds = bounds.Including(Vector3.Transform(point, Object.LocalToWorld));

            var padding = new Vector3(Width);
            return bounds.IsEmpty ? bounds : new(bounds.Min - padding, bounds.Max + padding);
        }
    }

    internal override void CollectQuads(List<WorldQuad> quads, Camera camera)
    {
        var localToWorld = Object.LocalToWorld;
        var cameraPosition = camera.Object.Position;
        for (int i = 1; i < Points.Count; i++)
        {
            var start = Vector3.Transform(Points[i - 1], localToWorld);
            var segment = Vector3.Transform(Points[i], localToWorld) - start;
            var side = Vector3.Cross(segment, start - cameraPosition);
            if (side == Vector3.Zero) continue;

            side *= Width / side.Length();
            quads.Add(new(start - side / 2, segment, side, WorldQuad.FullUvRect, Colour));
        }
    }
}
