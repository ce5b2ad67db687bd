using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// One uniform buffer with the skinning matrices of all skinned renderers, uploaded once per frame. Each matrix is
/// stored as three rows, because the fourth is constant.
/// </summary>
static class BoneBuffer
{
    public const int BindingPoint = 0;
    public const int MaxBones = 64;

    const int RowsPerBlock = MaxBones * 3;      // the size of the uniform block in opaque.vert
    const int BytesPerRow = 4 * sizeof(float);
    const string IsRefilled = "the buffer is refilled in every frame";

    [OutlivesRestart(IsRefilled)] static readonly GpuBuffer buffer = new();
    [OutlivesRestart(IsRefilled)] static Vector4[] rows = new Vector4[32 * RowsPerBlock];
    [OutlivesRestart(IsRefilled)] static int rowCount;
    [OutlivesRestart("it belongs to the OpenGL context")] static int rowAlignment;

    /// <summary>Collects the skinning matrices of all enabled skinned renderers and uploads them to the GPU.</summary>
    public static void Upload()
    {
        if (rowAlignment == 0)
            rowAlignment = Math.Max(1, Gpu.Gl.GetInteger(GLEnum.UniformBufferOffsetAlignment) / BytesPerRow);

        rowCount = 0;
        foreach (var renderer in Renderer.All) (renderer as SkinnedRenderer)?.AddBones();
        if (rowCount == 0) return;

        // The padding lets the last renderer bind a whole block too.
        buffer.Upload<Vector4>(rows.AsSpan(0, Math.Min(rowCount + RowsPerBlock, rows.Length)));
    }

    /// <summary>
    /// Appends one skeleton's world-space skinning matrices to the shared bone buffer, and returns the index of their
    /// first row in it.
    /// </summary>
    public static int Add(ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 localToWorld)
    {
        int firstRow = rowCount;
        while (firstRow + RowsPerBlock > rows.Length) Array.Resize(ref rows, rows.Length * 2);

        foreach (ref readonly var bone in bones)
        {
            var matrix = bone * localToWorld;
            rows[rowCount++] = new(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
            rows[rowCount++] = new(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
            rows[rowCount++] = new(matrix.M13, matrix.M23, matrix.M33, matrix.M43);
        }

        // A uniform buffer range must begin at a multiple of the driver's alignment.
        rowCount = (rowCount + rowAlignment - 1) / rowAlignment * rowAlignment;
        return firstRow;
    }

    /// <summary>
    /// Binds one skeleton's skinning matrices for the next draw call, given their first row in the shared bone buffer.
    /// </summary>
    public static void Bind(int firstRow) => Gpu.Gl.BindBufferRange(
        BufferTargetARB.UniformBuffer, BindingPoint, buffer.Id, firstRow * BytesPerRow, RowsPerBlock * BytesPerRow);
}
