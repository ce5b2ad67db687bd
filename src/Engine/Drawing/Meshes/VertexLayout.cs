using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Tells vertex shaders where in which buffer their inputs lie.</summary>
sealed class VertexLayout
{
    GpuHandle? layout;

    /// <summary>For shapes whose corners the vertex shader works out by itself.</summary>
    [field: OutlivesRestart("it is empty")] public static VertexLayout Empty { get; } = new();

    public void Bind() => Gpu.Gl.BindVertexArray((layout ??= new(Gpu.Gl.GenVertexArray(), static id => Gpu.Gl.DeleteVertexArray(id))).Id);

    /// <param name="parts">How many floats each input has, one input after another.</param>
    /// <param name="forEachInstance">The inputs change from instance to instance, not from corner to corner.</param>
    /// <param name="first">How many corners or instances of the buffer are passed over.</param>
    public unsafe void SetAttributes(GpuBuffer buffer, uint firstInput, ReadOnlySpan<int> parts, bool forEachInstance = false, int first = 0)
    {
        Bind();
        var gl = Gpu.Gl;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Id);
        int size = 0;
        foreach (int count in parts) size += count * sizeof(float);
        int start = first * size;
        foreach (int count in parts)
        {
            gl.EnableVertexAttribArray(firstInput);
            gl.VertexAttribPointer(firstInput, count, VertexAttribPointerType.Float, false, (uint)size, (void*)start);
            gl.VertexAttribDivisor(firstInput++, forEachInstance ? 1u : 0u);
            start += count * sizeof(float);
        }
    }

    public void SetIndexBuffer(GpuBuffer buffer)
    {
        Bind();
        Gpu.Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer.Id);
    }
}
