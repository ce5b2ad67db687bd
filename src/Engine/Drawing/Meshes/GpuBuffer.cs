using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A list of numbers on the graphics card.</summary>
sealed class GpuBuffer
{
    GpuHandle? buffer;

    public uint Id => (buffer ??= new(Gpu.Gl.GenBuffer(), static id => Gpu.Gl.DeleteBuffer(id))).Id;

    public unsafe void Upload<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, Id);
        fixed (T* first = data) Gpu.Gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(data.Length * sizeof(T)), first, BufferUsageARB.DynamicDraw);
    }
}
