using Silk.NET.OpenGL;

namespace Engine;

/// <summary>An OpenGL buffer object for vertices, indices, instances or uniforms, created on first use.</summary>
sealed class GpuBuffer
{
    GpuHandle? handle;

    public uint Id => (handle ??= new(Gpu.Gl.GenBuffer(), static id => Gpu.Gl.DeleteBuffer(id))).Id;

    /// <summary>Deletes the OpenGL buffer. The next use creates an empty one.</summary>
    public void Release()
    {
        handle?.Dispose();
        handle = null;
    }

    /// <summary>Replaces the whole contents of the GPU buffer.</summary>
    public unsafe void Upload<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        nuint byteCount = (nuint)(data.Length * sizeof(T));
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, Id);
        fixed (T* pointer = data)
        {
            Gpu.Gl.BufferData(BufferTargetARB.ArrayBuffer, byteCount, pointer, BufferUsageARB.DynamicDraw);
        }
    }
}
