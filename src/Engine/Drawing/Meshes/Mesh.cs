using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A triangle mesh with its GPU buffers, which any number of renderers can share. The data is uploaded at the first
/// draw, and again after each update.
/// </summary>
public sealed class Mesh
{
    const uint FirstTintAttribute = 9;          // see opaque.vert

    readonly GpuBuffer vertexBuffer = new();
    readonly GpuBuffer tintBuffer = new();
    readonly GpuBuffer indexBuffer = new();
    readonly VertexLayout layout = new();
    (Bounds Box, float Radius)[]? boneBounds;
    bool isUploaded;

    public Mesh(MeshData data) => Update(data);

    public MeshData Data { get; private set; }

    /// <summary>The bounding box of the mesh in its local space.</summary>
    public Bounds Bounds { get; private set; }

    /// <summary>The largest ink outline thickness stored in the mesh's vertices, or 0 if they store none.</summary>
    internal float MaxOutlineThickness { get; private set; }

    /// <summary>
    /// For each bone, the bounding box of its vertices in the bind pose, and the radius of their bounding sphere around
    /// the centre of that box.
    /// </summary>
    internal ReadOnlySpan<(Bounds Box, float Radius)> BoneBounds => boneBounds ??= ComputeBoneBounds();

    /// <summary>Creates a mesh for skinning and computes the bounds of its bones at once, on any thread.</summary>
    public static Mesh CreateSkinned(MeshData data)
    {
        var mesh = new Mesh(data);
        mesh.boneBounds = mesh.ComputeBoneBounds();
        return mesh;
    }

    /// <summary>Replaces the mesh's data, or applies changes that were made to the same data object.</summary>
    [MemberNotNull(nameof(Data))]
    public void Update(MeshData data)
    {
        Data = data;
        Bounds = data.ComputeBounds();
        MaxOutlineThickness = data.Tints.Count > 0 ? data.Tints.Max(static tint => tint.OutlineThickness) : 0;
        boneBounds = null;
        isUploaded = false;
    }

    /// <summary>Uploads the mesh now, so that its first draw causes no hitch. Main thread only.</summary>
    public void EnsureUploaded()
    {
        if (isUploaded) return;

        isUploaded = true;
        vertexBuffer.Upload<Vertex>(CollectionsMarshal.AsSpan(Data.Vertices));
        if (Data.Tints.Count > 0) tintBuffer.Upload<VertexTint>(CollectionsMarshal.AsSpan(Data.Tints));
        indexBuffer.Upload<uint>(CollectionsMarshal.AsSpan(Data.Indices));
        AddAttributesTo(layout);
    }

    /// <summary>Frees the mesh's GPU buffers now instead of at a garbage collection. Main thread only.</summary>
    public void Release()
    {
        isUploaded = false;
        layout.Release();
        vertexBuffer.Release();
        tintBuffer.Release();
        indexBuffer.Release();
    }

    internal void Draw(int instanceCount)
    {
        EnsureUploaded();
        layout.Bind();
        Gpu.DrawIndexed(Data.Indices.Count, instanceCount);
    }

    /// <summary>Adds the mesh's vertex attributes and index buffer to a vertex layout.</summary>
    internal void AddAttributesTo(VertexLayout target)
    {
        target.SetAttributes(vertexBuffer, 0, [3, 3, 2, 4]);
        if (Data.Tints.Count > 0) target.SetAttributes(tintBuffer, FirstTintAttribute, [4, 4, 1]);
        target.SetIndexBuffer(indexBuffer);
    }

    (Bounds Box, float Radius)[] ComputeBoneBounds()
    {
        var vertices = CollectionsMarshal.AsSpan(Data.Vertices);
        int boneCount = 0;
        foreach (ref readonly var vertex in vertices) boneCount = Math.Max(boneCount, (int)vertex.Bone + 1);

        var bones = new (Bounds Box, float Radius)[boneCount];
        Array.Fill(bones, (Bounds.Empty, 0));
        foreach (ref readonly var vertex in vertices)
        {
            ref var box = ref bones[(int)vertex.Bone].Box;
            box = box.Including(vertex.Position);
        }

        foreach (ref readonly var vertex in vertices)
        {
            ref var bone = ref bones[(int)vertex.Bone];
            bone.Radius = Math.Max(bone.Radius, Vector3.Distance(vertex.Position, bone.Box.Centre));
        }
        return bones;
    }
}
