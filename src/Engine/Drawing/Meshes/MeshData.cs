using System.Numerics;

namespace Engine;

/// <summary>
/// Corners and triangles before they go to the graphics card; can be built on any thread, and without a window.
/// Triangles run clockwise seen from outside.
/// </summary>
public sealed class MeshData
{
    public List<Vertex> Vertices { get; } = [];
    public List<uint> Indices { get; } = [];
    public int TriangleCount => Indices.Count / 3;

    /// <summary>None, or one for each corner.</summary>
    public List<VertexTint> Tints { get; } = [];

    /// <summary>Takes over another shape, put in its place.</summary>
    /// <param name="part">Added to the parts of that shape, so that ink is drawn where it meets others.</param>
    public void Add(MeshData other, in Matrix4x4 place, float part = 0)
    {
        Matrix4x4.Invert(place with { Translation = default }, out var back);
        var toNormal = Matrix4x4.Transpose(back);
        uint first = (uint)Vertices.Count;
        if (Tints.Count + other.Tints.Count > 0)
        {
            Tints.AddRange(Enumerable.Repeat(VertexTint.None, Vertices.Count - Tints.Count));
            Tints.AddRange(other.Tints.Count > 0 ? other.Tints : Enumerable.Repeat(VertexTint.None, other.Vertices.Count));
        }
        foreach (var vertex in other.Vertices)
            Vertices.Add(vertex with
            {
                Position = Vector3.Transform(vertex.Position, place),
                Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, toNormal)),
                Part = (vertex.Part + part) % 1,
            });
        bool isMirrored = place.GetDeterminant() < 0;
        for (int i = 0; i < other.Indices.Count; i += 3)
        {
            var (a, b, c) = (first + other.Indices[i], first + other.Indices[i + 1], first + other.Indices[i + 2]);
            Indices.AddRange(isMirrored ? [a, c, b] : [a, b, c]);
        }
    }

    /// <summary>The box around all corners, worked out anew at each call.</summary>
    public Bounds ComputeBounds()
    {
        var box = Bounds.Empty;
        foreach (var vertex in Vertices) box = box.Including(vertex.Position);
        return box;
    }
}
