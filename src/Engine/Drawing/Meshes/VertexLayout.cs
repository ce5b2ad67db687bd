using Silk.NET.OpenGL;

namespace Engine;

/// <summary>An OpenGL vertex array object: maps the attributes of a vertex shader to data in buffers.</summary>
sealed class VertexLayout
{
    GpuHandle? handle;

    /// <summary>A vertex layout without attributes, for shaders that compute positions from the vertex index.</summary>
    [field: OutlivesRestart("it never changes")]
    public static VertexLayout Empty { get; } = new();

    public void Bind()
    {
        handle ??= new(Gpu.Gl.GenVertexArray(), static id => Gpu.Gl.DeleteVertexArray(id));
        Gpu.Gl.BindVertexArray(handle.Id);
    }

    /// <summary>Deletes the OpenGL vertex array object. The next use creates an empty one.</summary>
    public void Release()
    {
        handle?.Dispose();
        handle = null;
    }

    /// <summary>Binds the vertex layout and points consecutive attributes at interleaved floats in a buffer.</summary>
    /// <param name="sizes">The number of floats in each attribute.</param>
    /// <param name="isPerInstance">Whether the attributes advance per instance instead of per vertex.</param>
    /// <param name="firstElement">The number of vertices or instances to skip at the start of the buffer.</param>
    public unsafe void SetAttributes(
        GpuBuffer buffer, uint firstLocation, ReadOnlySpan<int> sizes, bool isPerInstance = false, int firstElement = 0)
    {
        var gl = Gpu.Gl;
        Bind();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Id);

        int stride = 0;
        foreach (int size in sizes) stride += size * sizeof(float);

        uint location = firstLocation;
        int offset = firstElement * stride;
        foreach (int size in sizes)
        {
            gl.EnableVertexAttribArray(location);
            gl.VertexAttribPointer(location, size, VertexAttribPointerType.Float, false, (uint)stride, (void*)offset);
            gl.VertexAttribDivisor(location, isPerInstance ? 1u : 0u);
            location++;
            offset += size * sizeof(float);
        }
    }

    public void SetIndexBuffer(GpuBuffer buffer)
    {
        Bind();
        Gpu.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer.Id);
    }
}
