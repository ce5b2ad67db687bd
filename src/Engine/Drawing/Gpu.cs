using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The graphics APIs that a driver can offer. This engine draws with OpenGL.</summary>
public enum GraphicsApi { None, OpenGL, OpenGLES, Vulkan, Direct3D, Metal }

/// <summary>
/// Holds the OpenGL context: reports the GPU's capabilities, sets render states, and issues and counts draw calls.
/// Main thread only.
/// </summary>
public static unsafe class Gpu
{
    const string BelongsToContext = "the OpenGL context lasts as long as the process";

    [OutlivesRestart(BelongsToContext)] static GL? gl;

    /// <summary>Whether an OpenGL context exists. Tests and simulations without a window draw nothing.</summary>
    public static bool IsReady => gl is not null;

    /// <summary>Whether compute shaders are available, which needs OpenGL 4.3.</summary>
    [field: OutlivesRestart(BelongsToContext)]
    public static bool HasCompute { get; private set; }

    /// <summary>Whether the OpenGL driver is a software rasterizer that runs on the CPU.</summary>
    [field: OutlivesRestart(BelongsToContext)]
    public static bool IsSoftware { get; private set; }

    public static string Vendor => gl?.GetStringS(StringName.Vendor) ?? "";
    public static string Name => gl?.GetStringS(StringName.Renderer) ?? "";

    /// <summary>The dedicated video memory in megabytes, or 0 if the driver does not report it.</summary>
    public static int MemoryMegabytes
    {
        get
        {
            const GetPName DedicatedKilobytes = (GetPName)0x9047;       // the bindings lack this extension's constants
            if (gl is null || !gl.IsExtensionPresent("GL_NVX_gpu_memory_info")) return 0;

            return gl.GetInteger(DedicatedKilobytes) / 1024;
        }
    }

    /// <summary>The graphics API that draws the game, or none without a window.</summary>
    public static GraphicsApi Api => IsReady ? GraphicsApi.OpenGL : GraphicsApi.None;

    /// <summary>How many samples a pixel of a multisampled (MSAA) render target can have; 1 without a window.</summary>
    public static int MaxSamples => Math.Max(1, gl?.GetInteger((GetPName)GLEnum.MaxSamples) ?? 1);

    /// <summary>The number of draw calls since the most recent frame began to draw.</summary>
    public static int DrawCalls { get; internal set; }

    /// <summary>The number of triangles submitted since the most recent frame began to draw.</summary>
    public static int Triangles { get; internal set; }

    /// <summary>The size of all textures in video memory, where the driver may add some padding.</summary>
    [field: OutlivesRestart(BelongsToContext)]
    public static long TextureBytes { get; internal set; }

    internal static GL Gl => gl ?? throw new InvalidOperationException("there is no window to draw into");

    internal static void Initialize(GL context, bool hasCompute)
    {
        string[] softwareDrivers =
            ["llvmpipe", "softpipe", "SwiftShader", "Microsoft Basic Render", "GDI Generic", "Apple Software"];

        gl = context;
        HasCompute = hasCompute;
        IsSoftware = Array.Exists(softwareDrivers, Name.Contains);

        gl.FrontFace(FrontFaceDirection.CW);
        gl.DepthFunc(DepthFunction.Lequal);
    }

    /// <summary>Draws indexed triangles from the bound vertex layout.</summary>
    internal static void DrawIndexed(int indexCount, int instanceCount = 1)
    {
        const DrawElementsType IndexType = DrawElementsType.UnsignedInt;

        DrawCalls++;
        Triangles += indexCount / 3 * instanceCount;
        if (instanceCount == 1) Gl.DrawElements(PrimitiveType.Triangles, (uint)indexCount, IndexType, null);
        else Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)indexCount, IndexType, null, (uint)instanceCount);
    }

    /// <summary>Draws triangles or a strip whose positions the vertex shader computes from the vertex index.</summary>
    internal static void DrawProcedural(PrimitiveType type, int vertexCount, int instanceCount = 1)
    {
        DrawCalls++;
        Triangles += (type is PrimitiveType.Triangles ? vertexCount / 3 : vertexCount - 2) * instanceCount;
        Gl.DrawArraysInstanced(type, 0, (uint)vertexCount, (uint)instanceCount);
    }

    /// <summary>Sets the render state for opaque geometry: depth test and write, face culling, no blending.</summary>
    internal static void SetOpaqueState()
    {
        Gl.Enable(EnableCap.DepthTest);
        Gl.Enable(EnableCap.CullFace);
        Gl.Disable(EnableCap.Blend);
        Gl.DepthMask(true);
    }

    /// <summary>Sets the render state for blended geometry: depth test without depth write, no culling.</summary>
    internal static void SetTransparentState(BlendingFactor source, BlendingFactor destination)
    {
        Gl.Enable(EnableCap.DepthTest);
        Gl.Disable(EnableCap.CullFace);
        Gl.DepthMask(false);
        SetBlend(source, destination);
    }

    /// <summary>Sets the render state for full-screen passes: no depth test, culling or blending.</summary>
    internal static void SetFullScreenState()
    {
        Gl.Disable(EnableCap.DepthTest);
        Gl.Disable(EnableCap.CullFace);
        Gl.Disable(EnableCap.Blend);
    }

    internal static void SetBlend(BlendingFactor source, BlendingFactor destination)
    {
        Gl.Enable(EnableCap.Blend);
        Gl.BlendFunc(source, destination);
    }
}
