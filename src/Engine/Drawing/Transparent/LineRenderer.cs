using System.Numerics;

namespace Engine;

/// <summary>A line through points, as wide from everywhere: threads, wires, ways on a map.</summary>
public sealed class LineRenderer : TransparentRenderer
{
    public float Width = 0.01f;
    public Colour Colour = Colour.Black;

    /// <summary>As seen from the object.</summary>
    public List<Vector3> Points { get; init; } = [];

    public override Bounds Bounds
    {
        get
        {
            var all = Bounds.Empty;
            foreach (var point in Points) all = all.Including(Vector3.Transform(point, Object.LocalToWorld));
            return all.IsEmpty ? all : new(all.Min - new Vector3(Width), all.Max + new Vector3(Width));
        }
    }

    private protected override void AddQuads(List<WorldQuad> pieces, Camera camera)
    {
        var place = Object.LocalToWorld;
        var eye = camera.Object.Position;
        for (int i = 1; i < Points.Count; i++)
        {
            Vector3 from = Vector3.Transform(Points[i - 1], place), to = Vector3.Transform(Points[i], place), way = to - from;
            var up = Vector3.Cross(way, from - eye);
            if (up == Vector3.Zero) continue;
            up *= Width / up.Length();
            pieces.Add(new(from - up / 2, way, up, WorldQuad.FullUvRect, Colour));
        }
    }
}
