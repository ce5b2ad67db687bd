namespace Engine;

/// <summary>
/// Corners and triangles before they go to the graphics card; can be built on any thread, and without a window.
/// Triangles run clockwise seen from outside.
/// </summary>
public sealed class MeshData
{
    public List<Vertex> Vertices { get; } = [];
    public List<uint> Indices { get; } = [];
    public int Triangles => Indices.Count / 3;

    /// <summary>The box around all corners, worked out anew at each call.</summary>
    public Bounds MeasureBounds()
    {
        var box = Bounds.None;
        foreach (var vertex in Vertices) box = box.With(vertex.Position);
        return box;
    }
}
