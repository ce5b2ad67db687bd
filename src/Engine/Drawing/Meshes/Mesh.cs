using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A shape that any number of renderers can show. The graphics card gets it when it is first drawn, and again after
/// <see cref="Update"/>, so shapes may change while the game runs.
/// </summary>
public sealed class Mesh
{
    readonly GpuBuffer vertices = new(), dyes = new(), indices = new();
    readonly VertexLayout layout = new();
    (Bounds Box, float Radius)[]? boneBounds;
    bool isReady;

    public Mesh(MeshData data) => Update(data);

    public MeshData Data { get; private set; }
    public Bounds Bounds { get; private set; }

    /// <summary>Of all its dyes.</summary>
    internal float MaxOutlineThickness { get; private set; }

    /// <summary>For each bone, the box around the corners that it moves, and how far they are from its middle.</summary>
    internal ReadOnlySpan<(Bounds Box, float Radius)> BoneBounds => boneBounds ??= MeasureBones();

    /// <summary>Shows other data, or the same after it was changed.</summary>
    [MemberNotNull(nameof(Data))]
    public void Update(MeshData data)
    {
        (Data, Bounds, boneBounds, isReady) = (data, data.ComputeBounds(), null, false);
        MaxOutlineThickness = data.Tints.Count > 0 ? data.Tints.Max(static dye => dye.OutlineThickness) : 0;
    }

    /// <summary>Hands the shape over now: for what must not cost time when it is first seen.</summary>
    public void EnsureUploaded()
    {
        if (isReady) return;
        isReady = true;
        vertices.Upload<Vertex>(CollectionsMarshal.AsSpan(Data.Vertices));
        if (Data.Tints.Count > 0) dyes.Upload<VertexTint>(CollectionsMarshal.AsSpan(Data.Tints));
        indices.Upload<uint>(CollectionsMarshal.AsSpan(Data.Indices));
        AddAttributesTo(layout);
    }

    internal void Draw(int copies)
    {
        EnsureUploaded();
        layout.Bind();
        Gpu.DrawIndexed(Data.Indices.Count, copies);
    }

    /// <summary>Lets a layout read this shape, beside what else it has.</summary>
    internal void AddAttributesTo(VertexLayout layout)
    {
        layout.SetAttributes(vertices, 0, [3, 3, 2, 4]);
        if (Data.Tints.Count > 0) layout.SetAttributes(dyes, 9, [4, 4, 1]);
        layout.SetIndexBuffer(indices);
    }

    (Bounds, float)[] MeasureBones()
    {
        var corners = Data.Vertices.ToLookup(static vertex => (int)vertex.Bone, static vertex => vertex.Position);
        return [.. Enumerable.Range(0, corners.Max(static bone => (int?)bone.Key) + 1 ?? 0).Select(bone =>
        {
            var box = corners[bone].Aggregate(Bounds.Empty, static (box, corner) => box.Including(corner));
            return (box, corners[bone].Select(corner => Vector3.Distance(corner, box.Centre)).DefaultIfEmpty().Max());
        })];
    }
}
