using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A picture to draw into: colour layers and, if wanted, a depth layer that shaders can read. It takes no memory before it is first used.</summary>
public sealed unsafe class RenderTarget : IDisposable
{
    readonly int width, height;
    readonly bool isWindow;
    GpuHandle? frame;

    public RenderTarget(int width, int height, int colours = 1, bool depth = false) : this(width, height, colours, depth ? TextureFormat.Depth : null) { }

    internal RenderTarget(int width, int height, int colours, TextureFormat? depth)
    {
        (this.width, this.height) = (Math.Max(1, width), Math.Max(1, height));      // a minimised window has no size
        ColourTextures = [.. Enumerable.Range(0, colours).Select(_ => new Texture(Width, Height, TextureFormat.Colour))];
        if (depth is { } format) DepthTexture = new(Width, Height, format);
    }

    RenderTarget() => (isWindow, ColourTextures) = (true, []);

    /// <summary>What the player sees; always as large as the window.</summary>
    public static RenderTarget Window { get; } = new();

    public int Width => isWindow ? (int)Engine.Window.Size.X : width;
    public int Height => isWindow ? (int)Engine.Window.Size.Y : height;

    /// <summary>Cameras paint this many dots for each dot of the target, which makes edges smooth.</summary>
    public int Samples { get; init; } = 1;

    public Texture[] ColourTextures { get; }
    public Texture? DepthTexture { get; }

    /// <summary>Everything drawn from now on goes here.</summary>
    public void Begin(Colour? clear = null)
    {
        Bind(FramebufferTarget.Framebuffer);
        Gpu.Gl.Viewport(0, 0, (uint)Width, (uint)Height);
        if (clear is not { } colour) return;
        Gpu.Gl.DepthMask(true);                 // otherwise the old depths would stay
        Gpu.Gl.ClearColor(colour.R, colour.G, colour.B, colour.A);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    public void CopyTo(RenderTarget other)
    {
        var (from, to) = (Id, other.Id);        // first, for making one binds it
        Gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        Gpu.Gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, other.Width, other.Height, ClearBufferMask.ColorBufferBit,
            Width == other.Width ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    /// <summary>What was drawn last, the right way up.</summary>
    public SKBitmap ReadPixels() => ReadPixels(0, 0, Width, Height);

    /// <param name="y">Counted from below, like everywhere on the screen.</param>
    public SKBitmap ReadPixels(int x, int y, int width, int height)
    {
        Bind(FramebufferTarget.ReadFramebuffer);
        var picture = new SKBitmap(width, height, SKColorType.Rgba8888, isWindow ? SKAlphaType.Opaque : SKAlphaType.Premul);
        for (int row = 0; row < height; row++)
            Gpu.Gl.ReadPixels(x, y + row, (uint)width, 1, PixelFormat.Rgba, PixelType.UnsignedByte, (byte*)picture.GetPixels() + (height - 1 - row) * picture.RowBytes);
        return picture;
    }

    /// <summary>One dot; the graphics card has to finish everything it was told before.</summary>
    public Colour ReadPixel(int x, int y)
    {
        Bind(FramebufferTarget.ReadFramebuffer);
        var dot = stackalloc byte[4];
        Gpu.Gl.ReadPixels(Math.Clamp(x, 0, Width - 1), Math.Clamp(y, 0, Height - 1), 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, dot);
        return new(dot[0] / 255f, dot[1] / 255f, dot[2] / 255f, dot[3] / 255f);
    }

    /// <param name="place">From 0, 0 at the lower left to 1, 1.</param>
    public Colour ReadPixel(Vector2 place) => ReadPixel((int)MathF.Round(place.X * Width), (int)MathF.Round(place.Y * Height));

    public void Dispose()
    {
        frame?.Dispose();
        frame = null;
        foreach (var colour in ColourTextures) colour.Dispose();
        DepthTexture?.Dispose();
    }

    uint Id => isWindow ? 0 : (frame ??= Create()).Id;

    void Bind(FramebufferTarget use) => Gpu.Gl.BindFramebuffer(use, Id);

    GpuHandle Create()
    {
        var gl = Gpu.Gl;
        var made = new GpuHandle(gl.GenFramebuffer(), static id => Gpu.Gl.DeleteFramebuffer(id));
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, made.Id);
        var layers = stackalloc GLEnum[Math.Max(1, ColourTextures.Length)];
        layers[0] = GLEnum.None;
        for (int i = 0; i < ColourTextures.Length; i++)
        {
            layers[i] = GLEnum.ColorAttachment0 + i;
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0 + i, TextureTarget.Texture2D, ColourTextures[i].Id, 0);
        }
        if (DepthTexture is not null) gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, DepthTexture.Id, 0);
        gl.DrawBuffers((uint)Math.Max(1, ColourTextures.Length), layers);
        gl.ReadBuffer(layers[0]);               // before OpenGL 4.1 it must not name a layer that is not there
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"this graphics card cannot draw into {Width} x {Height} with {ColourTextures.Length} colour layers");
        return made;
    }
}
