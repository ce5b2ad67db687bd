using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The vertices and triangle indices of a mesh in main memory, which can be built on any thread and without a window.
/// Front faces wind clockwise.
/// </summary>
public sealed class MeshData
{
    static readonly Vector3 swellReach = new(0.35f, 0.15f, 0);  // metres, in as much wind as boats sail in

    public List<Vertex> Vertices { get; } = [];
    public List<uint> Indices { get; } = [];
    public int TriangleCount => Indices.Count / 3;

    /// <summary>The optional per-vertex tints of a mesh: either empty, or one for each vertex.</summary>
    public List<VertexTint> Tints { get; } = [];

    /// <summary>Appends a transformed copy of another mesh's vertices and triangles.</summary>
    /// <param name="partOffset">Added to the copy's part ids, so that it is outlined where it meets others.</param>
    public void Add(MeshData other, in Matrix4x4 transform, float partOffset = 0)
    {
        uint firstVertex = (uint)Vertices.Count;
        AppendTints(other);

        var normalMatrix = transform.NormalMatrix;
        foreach (var vertex in other.Vertices)
        {
            Vertices.Add(vertex with
            {
                Position = Vector3.Transform(vertex.Position, transform),
                Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, normalMatrix)),
                Part = (vertex.Part + partOffset) % 1,
            });
        }

        bool flipsWinding = transform.GetDeterminant() < 0;
        for (int i = 0; i < other.Indices.Count; i += 3)
        {
            uint a = firstVertex + other.Indices[i];
            uint b = firstVertex + other.Indices[i + 1];
            uint c = firstVertex + other.Indices[i + 2];
            Indices.AddRange(flipsWinding ? [a, c, b] : [a, b, c]);
        }
    }

    /// <summary>Returns a copy in which the vertices stand where the bones of a skeleton move them.</summary>
    /// <param name="bones">For each bone, the transform from the bind pose to the new one.</param>
    public MeshData PosedBy(Matrix4x4[] bones)
    {
        var posed = new MeshData();
        posed.Add(this, Matrix4x4.Identity);

        // What hangs on a bone of scale 0, such as a mouth that is not worn, cannot be seen. Any normal will do.
        Matrix4x4[] normalMatrices =
            [.. bones.Select(static bone => bone.GetDeterminant() == 0 ? Matrix4x4.Identity : bone.NormalMatrix)];
        foreach (ref var vertex in CollectionsMarshal.AsSpan(posed.Vertices))
        {
            int bone = (int)vertex.Bone;
            vertex = vertex with
            {
                Position = Vector3.Transform(vertex.Position, bones[bone]),
                Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, normalMatrices[bone])),
            };
        }
        return posed;
    }

    /// <summary>Multiplies the paint of all vertices by one colour, in place of the colours that they had.</summary>
    public void SetVertexColor(Colour colour)
    {
        Tints.AddRange(Enumerable.Repeat(VertexTint.None, Vertices.Count - Tints.Count));
        foreach (ref var tint in CollectionsMarshal.AsSpan(Tints)) tint = tint with { BaseColour = colour };
    }

    /// <summary>
    /// Computes the bounding box of all vertices, and of where the swell carries them. The result is not cached.
    /// </summary>
    public Bounds ComputeBounds()
    {
        var bounds = Bounds.Empty;
        foreach (var vertex in Vertices)
        {
            bounds = bounds.Including(vertex.Position);
            if (vertex.Surface < (int)Surface.Floats) continue;

            bounds = bounds.Including(vertex.Position - swellReach).Including(vertex.Position + swellReach);
        }
        return bounds;
    }

    // If only one of the two meshes has tints, the vertices of the other get neutral ones.
    void AppendTints(MeshData other)
    {
        if (Tints.Count == 0 && other.Tints.Count == 0) return;

        Tints.AddRange(Enumerable.Repeat(VertexTint.None, Vertices.Count - Tints.Count));
        Tints.AddRange(other.Tints.Count > 0 ? other.Tints : Enumerable.Repeat(VertexTint.None, other.Vertices.Count));
    }
}
