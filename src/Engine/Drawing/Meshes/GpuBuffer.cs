using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A list of numbers on the graphics card.</summary>
sealed class GpuBuffer
{
    GpuObject? buffer;

    public uint Id => (buffer ??= new(Gpu.Gl.GenBuffer(), static id => Gpu.Gl.DeleteBuffer(id))).Id;

    public void Fill<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, Id);
        Gpu.Gl.BufferData(BufferTargetARB.ArrayBuffer, data, BufferUsageARB.DynamicDraw);
    }
}
