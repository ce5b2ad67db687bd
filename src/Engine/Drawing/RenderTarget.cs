using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A framebuffer with colour textures and an optional depth texture, all of which shaders can sample. GPU memory is
/// allocated on first use.
/// </summary>
public sealed unsafe class RenderTarget : IDisposable
{
    readonly int width, height;
    readonly bool isWindow;
    GpuHandle? framebuffer;

    /// <param name="isHighRange">
    /// Whether the first colour texture stores floating-point numbers (HDR) instead of 8 bits a channel.
    /// </param>
    public RenderTarget(
        int width, int height, int colourCount = 1, bool hasDepth = false, bool isHighRange = false)
        : this(width, height, colourCount, hasDepth ? TextureFormat.Depth : null, isHighRange)
    {
    }

    internal RenderTarget(
        int width, int height, int colourCount, TextureFormat? depthFormat, bool isHighRange = false)
    {
        // A minimized window has a size of zero.
        this.width = Math.Max(1, width);
        this.height = Math.Max(1, height);

        IsHighRange = isHighRange;
        ColourTextures = new Texture[colourCount];
        for (int i = 0; i < colourCount; i++)
        {
            var format = isHighRange && i == 0 ? TextureFormat.HighRangeColour : TextureFormat.Colour;
            ColourTextures[i] = new(Width, Height, format);
        }
        if (depthFormat is not null) DepthTexture = new(Width, Height, depthFormat.Value);
    }

    RenderTarget()
    {
        isWindow = true;
        ColourTextures = [];
    }

    /// <summary>The window's back buffer as a render target. Its size follows the window.</summary>
    public static RenderTarget Window { get; } = new();

    public int Width => isWindow ? (int)Engine.Window.Size.X : width;
    public int Height => isWindow ? (int)Engine.Window.Size.Y : height;

    /// <summary>
    /// The supersampling factor: how many samples a camera renders for each pixel of the render target. Ignored while
    /// rendering is time-sliced.
    /// </summary>
    public int Samples { get; init; } = 1;

    /// <summary>
    /// Whether the first colour texture stores floating-point numbers (HDR) instead of 8 bits a channel.
    /// </summary>
    public bool IsHighRange { get; }

    public Texture[] ColourTextures { get; }
    public Texture? DepthTexture { get; }

    uint Id => isWindow ? 0 : (framebuffer ??= CreateFramebuffer()).Id;

    /// <summary>Binds the render target for drawing, and clears its colour and depth if a colour is given.</summary>
    public void Begin(Colour? clearColour = null)
    {
        Bind(FramebufferTarget.Framebuffer);
        Gpu.Gl.Viewport(0, 0, (uint)Width, (uint)Height);
        if (clearColour is not { } colour) return;

        Gpu.Gl.DepthMask(true);                 // the depth mask applies to clearing too
        Gpu.Gl.ClearColor(colour.R, colour.G, colour.B, colour.A);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    /// <summary>Blits the first colour texture to another render target, stretched to fill it.</summary>
    public void CopyTo(RenderTarget destination)
    {
        // Both ids are fetched before binding, because creating a framebuffer changes the bindings.
        uint sourceId = Id;
        uint destinationId = destination.Id;
        var filter = Width == destination.Width ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;

        Gpu.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, sourceId);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, destinationId);
        Gpu.Gl.BlitFramebuffer(
            0, 0, Width, Height, 0, 0, destination.Width, destination.Height, ClearBufferMask.ColorBufferBit, filter);
    }

    /// <summary>Reads the whole render target back into a new bitmap, top row first. Waits for the GPU.</summary>
    public SKBitmap ReadPixels() => ReadPixels(0, 0, Width, Height);

    /// <summary>
    /// Reads a rectangle of the render target, given in pixels from its bottom left, back into a new bitmap, top row
    /// first. Waits for the GPU.
    /// </summary>
    public SKBitmap ReadPixels(int x, int y, int width, int height)
    {
        Bind(FramebufferTarget.ReadFramebuffer);
        var alphaType = isWindow ? SKAlphaType.Opaque : SKAlphaType.Premul;
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, alphaType);

        void* pixels = (void*)bitmap.GetPixels();
        Gpu.Gl.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        FlipRows(bitmap);
        return bitmap;
    }

    /// <summary>
    /// Reads back the colour of one pixel, counted from the bottom left and clamped to the render target. Waits for
    /// the GPU.
    /// </summary>
    public Colour ReadPixel(int x, int y)
    {
        x = Math.Clamp(x, 0, Width - 1);
        y = Math.Clamp(y, 0, Height - 1);

        Bind(FramebufferTarget.ReadFramebuffer);
        byte* rgba = stackalloc byte[4];
        Gpu.Gl.ReadPixels(x, y, 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, rgba);
        return new(rgba[0] / 255f, rgba[1] / 255f, rgba[2] / 255f, rgba[3] / 255f);
    }

    /// <summary>
    /// Reads back the colour at a viewport position, from (0, 0) at the bottom left to (1, 1). Waits for the GPU.
    /// </summary>
    public Colour ReadPixel(Vector2 position) =>
        ReadPixel((int)MathF.Round(position.X * Width), (int)MathF.Round(position.Y * Height));

    public void Dispose()
    {
        framebuffer?.Dispose();
        framebuffer = null;
        foreach (var texture in ColourTextures) texture.Dispose();
        DepthTexture?.Dispose();
    }

    static void FlipRows(SKBitmap bitmap)
    {
        var pixels = bitmap.GetPixelSpan();
        Span<byte> copy = new byte[bitmap.RowBytes];
        for (int top = 0, bottom = bitmap.Height - 1; top < bottom; top++, bottom--)
        {
            var topRow = pixels.Slice(top * bitmap.RowBytes, bitmap.RowBytes);
            var bottomRow = pixels.Slice(bottom * bitmap.RowBytes, bitmap.RowBytes);
            topRow.CopyTo(copy);
            bottomRow.CopyTo(topRow);
            copy.CopyTo(bottomRow);
        }
    }

    void Bind(FramebufferTarget binding) => Gpu.Gl.BindFramebuffer(binding, Id);

    GpuHandle CreateFramebuffer()
    {
        var gl = Gpu.Gl;
        var handle = new GpuHandle(gl.GenFramebuffer(), static id => Gpu.Gl.DeleteFramebuffer(id));
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, handle.Id);

        int drawBufferCount = Math.Max(1, ColourTextures.Length);
        var drawBuffers = stackalloc GLEnum[drawBufferCount];
        drawBuffers[0] = GLEnum.None;
        for (int i = 0; i < ColourTextures.Length; i++)
        {
            drawBuffers[i] = GLEnum.ColorAttachment0 + i;
            Attach(FramebufferAttachment.ColorAttachment0 + i, ColourTextures[i]);
        }
        if (DepthTexture is not null) Attach(FramebufferAttachment.DepthAttachment, DepthTexture);

        gl.DrawBuffers((uint)drawBufferCount, drawBuffers);
        gl.ReadBuffer(drawBuffers[0]);          // before OpenGL 4.1, the read buffer must not be a missing attachment

        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
        {
            throw new InvalidOperationException(
                $"the graphics card cannot render to {Width} x {Height} with {ColourTextures.Length} colour textures");
        }
        return handle;
    }

    static void Attach(FramebufferAttachment attachment, Texture texture) =>
        Gpu.Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, TextureTarget.Texture2D, texture.Id, 0);
}
