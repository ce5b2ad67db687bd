using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// An OpenGL buffer object for vertices, indices, instances, uniforms or shader storage, created on first use.
/// </summary>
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

    /// <summary>Gives the GPU buffer a new size, and fills it with zeros.</summary>
    public unsafe void Clear(int byteCount)
    {
        const BufferTargetARB Target = BufferTargetARB.ArrayBuffer;

        Gpu.Gl.BindBuffer(Target, Id);
        Gpu.Gl.BufferData(Target, (nuint)byteCount, null, BufferUsageARB.DynamicDraw);
        Gpu.Gl.ClearBufferData(
            BufferStorageTarget.ArrayBuffer,
            SizedInternalFormat.R32ui,
            PixelFormat.RedInteger,
            PixelType.UnsignedInt,
            null);
    }

    /// <summary>Connects the GPU buffer to a storage buffer binding of shaders. Needs OpenGL 4.3.</summary>
    public void BindStorage(uint bindingPoint) =>
        Gpu.Gl.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, bindingPoint, Id);
}
