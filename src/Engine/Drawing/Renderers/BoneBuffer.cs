using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The places of all bones in the picture, handed over once a frame. A bone takes three rows, as the last one never changes.</summary>
static class BoneBuffer
{
    public const int BindingPoint = 0, MaxBones = 64;

    [OutlivesRestart("it is filled anew in every frame")] static readonly GpuBuffer buffer = new();
    [OutlivesRestart("see above")] static Vector4[] rows = new Vector4[32 * MaxBones * 3];
    [OutlivesRestart("see above")] static int count, step;

    /// <summary>Collects the bones of everyone who has some.</summary>
    public static void Upload()
    {
        if (step == 0) step = Math.Max(1, Gpu.Gl.GetInteger(GLEnum.UniformBufferOffsetAlignment) / 16);
        count = 0;
        foreach (var renderer in Renderer.All) (renderer as SkinnedRenderer)?.AddBones();
        if (count > 0) buffer.Upload<Vector4>(rows.AsSpan(0, Math.Min(count + MaxBones * 3, rows.Length)));
    }

    /// <returns>The first of its rows.</returns>
    public static int Add(ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 toWorld)
    {
        int first = count;
        while (first + MaxBones * 3 > rows.Length) Array.Resize(ref rows, rows.Length * 2);
        foreach (ref readonly var bone in bones)
        {
            var place = bone * toWorld;
            rows[count++] = new(place.M11, place.M21, place.M31, place.M41);
            rows[count++] = new(place.M12, place.M22, place.M32, place.M42);
            rows[count++] = new(place.M13, place.M23, place.M33, place.M43);
        }
        count = (count + step - 1) / step * step;       // the next one begins where the graphics card can find it
        return first;
    }

    public static unsafe void Bind(int firstRow) =>
        Gpu.Gl.BindBufferRange(BufferTargetARB.UniformBuffer, BindingPoint, buffer.Id, firstRow * sizeof(Vector4), (nuint)(MaxBones * 3 * sizeof(Vector4)));
}
