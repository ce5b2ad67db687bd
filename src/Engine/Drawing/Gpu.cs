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

    public static string Vendor => gl?.GetStringS(StringName.Vendor) ?? "";
    public static string Name => gl?.GetStringS(StringName.Renderer) ?? "";

    /// <summary>The card's own memory, or 0 where the driver keeps that to itself.</summary>
    public static int MemoryMegabytes
    {
        get
        {
            const int DedicatedKilobytes = 0x9047;      // of an extension that the headers do not know
            return gl?.IsExtensionPresent("GL_NVX_gpu_memory_info") == true ? gl.GetInteger((GetPName)DedicatedKilobytes) / 1024 : 0;
        }
    }

    /// <summary>There is no graphics card worth the name, and the processor draws.</summary>
    [field: OutlivesRestart("belongs to the context")] public static bool IsSoftware { get; private set; }

    public static int DrawCalls { get; internal set; }
    public static int Triangles { get; internal set; }

    internal static GL Gl => gl ?? throw new InvalidOperationException("there is no window to draw into");

    internal static void Initialize(GL context, bool hasCompute)
    {
        (gl, HasCompute) = (context, hasCompute);
        IsSoftware = Array.Exists(["llvmpipe", "softpipe", "SwiftShader", "Microsoft Basic Render", "GDI Generic", "Apple Software"], Name.Contains);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    internal static void DrawIndexed(int indices, int instances = 1)
    {
        DrawCalls++;
        Triangles += indices / 3 * instances;
        if (instances == 1) Gl.DrawElements(PrimitiveType.Triangles, (uint)indices, DrawElementsType.UnsignedInt, null);
        else Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)indices, DrawElementsType.UnsignedInt, null, (uint)instances);
    }

    /// <summary>For shapes whose corners the vertex shader works out by itself.</summary>
    internal static void DrawProcedural(PrimitiveType type, int vertices, int instances = 1)
    {
        DrawCalls++;
        Triangles += (type is PrimitiveType.Triangles ? vertices / 3 : vertices - 2) * instances;
        Gl.DrawArraysInstanced(type, 0, (uint)vertices, (uint)instances);
    }

    /// <summary>From here on, what is drawn hides what is behind it.</summary>
    internal static void SetOpaqueState()
    {
        Gl.Enable(EnableCap.DepthTest);
        Gl.Enable(EnableCap.CullFace);
        Gl.Disable(EnableCap.Blend);
        Gl.DepthMask(true);
    }

    /// <summary>From here on, what is drawn mixes with what is there, and is hidden by what is before it.</summary>
    internal static void SetTransparentState(BlendingFactor source, BlendingFactor target)
    {
        Gl.Enable(EnableCap.DepthTest);
        Gl.Disable(EnableCap.CullFace);
        Gl.DepthMask(false);
        SetBlend(source, target);
    }

    internal static void SetBlend(BlendingFactor source, BlendingFactor target)
    {
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(source, target);
    }

    /// <summary>From here on, pictures are made from pictures.</summary>
    internal static void SetFullScreenState()
    {
        Gl.Disable(EnableCap.DepthTest);
        Gl.Disable(EnableCap.CullFace);
        Gl.Disable(EnableCap.Blend);
    }
}
