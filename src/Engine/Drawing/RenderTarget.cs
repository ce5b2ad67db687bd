using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A picture to draw into: colour layers and, if wanted, a depth layer that shaders can read.</summary>
public sealed unsafe class RenderTarget : IDisposable
{
    readonly uint frame;

    public RenderTarget(int width, int height, int colours = 1, bool depth = false)
    {
        (Width, Height) = (width, height);
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame = gl.GenFramebuffer());
        Colours = new Texture[colours];
        for (int i = 0; i < colours; i++)
        {
            Colours[i] = new(width, height, InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0 + i, TextureTarget.Texture2D, Colours[i].Id, 0);
        }
        if (depth)
        {
            Depth = new(width, height, InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, Depth.Id, 0);
        }
        gl.DrawBuffers([.. Enumerable.Range(0, colours).Select(i => GLEnum.ColorAttachment0 + i).DefaultIfEmpty(GLEnum.None)]);
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"this graphics card cannot draw into {width} x {height} with {colours} colour layers");
    }

    public int Width { get; }
    public int Height { get; }
    public Texture[] Colours { get; }
    public Texture? Depth { get; }

    public void Begin(Colour? clear = null)
    {
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        Gpu.Gl.Viewport(0, 0, (uint)Width, (uint)Height);
        if (clear is not { } colour) return;
        Gpu.Gl.ClearColor(colour.R, colour.G, colour.B, colour.A);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    /// <summary>What was drawn last, the right way up.</summary>
    public SKBitmap Read()
    {
        Begin();
        var picture = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        for (int y = 0; y < Height; y++)
            Gpu.Gl.ReadPixels(0, y, (uint)Width, 1, PixelFormat.Rgba, PixelType.UnsignedByte, (byte*)picture.GetPixels() + (Height - 1 - y) * picture.RowBytes);
        return picture;
    }

    public void Dispose()
    {
        Gpu.Gl.DeleteFramebuffer(frame);
        foreach (var colour in Colours) colour.Dispose();
        Depth?.Dispose();
    }
}
