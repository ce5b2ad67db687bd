using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The graphics card. Everything that talks to OpenGL lives in this folder; it counts what it draws.</summary>
public static unsafe class Gpu
{
    [OutlivesRestart("there is one context for the whole run")] static GL? gl;

    /// <summary>False in tests and simulations that run without a window: then nothing is drawn.</summary>
    public static bool IsReady => gl is not null;

    /// <summary>True from OpenGL 4.3 on.</summary>
    [field: OutlivesRestart("belongs to the context")] public static bool HasCompute { get; private set; }

    public static int Calls { get; internal set; }
    public static int Triangles { get; internal set; }

    internal static GL Gl => gl ?? throw new InvalidOperationException("there is no window to draw into");

    internal static void Connect(GL context, bool hasCompute) => (gl, HasCompute) = (context, hasCompute);

    internal static void DrawIndexed(int indices, int instances = 1)
    {
        Calls++;
        Triangles += indices / 3 * instances;
        if (instances == 1) Gl.DrawElements(PrimitiveType.Triangles, (uint)indices, DrawElementsType.UnsignedInt, null);
        else Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)indices, DrawElementsType.UnsignedInt, null, (uint)instances);
    }

    /// <summary>For shapes whose corners the vertex shader works out by itself.</summary>
    internal static void DrawBare(PrimitiveType type, int vertices, int instances = 1)
    {
        Calls++;
        Triangles += (vertices - 2) * instances;
        Gl.DrawArraysInstanced(type, 0, (uint)vertices, (uint)instances);
    }

    internal static uint Upload<T>(BufferTargetARB target, ReadOnlySpan<T> data, BufferUsageARB usage = BufferUsageARB.StaticDraw) where T : unmanaged
    {
        uint buffer = Gl.GenBuffer();
        Gl.BindBuffer(target, buffer);
        Gl.BufferData(target, data, usage);
        return buffer;
    }
}
