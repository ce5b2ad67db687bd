using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A picture on the graphics card. Painted pictures are premultiplied: blend them with One, OneMinusSrcAlpha.</summary>
public sealed unsafe class Texture : IDisposable
{
    internal Texture(int width, int height, InternalFormat format, PixelFormat pixels, PixelType type, void* data = null, bool tiled = false, bool mips = false)
    {
        (Width, Height) = (width, height);
        var gl = Gpu.Gl;
        Id = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Id);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)width, (uint)height, 0, pixels, type, data);
        int wrap = (int)(tiled ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(mips ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear));
        if (mips) gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    public Texture(SKBitmap picture, bool tiled = false, bool mips = false)
        : this(picture.Width, picture.Height, InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)picture.GetPixels(), tiled, mips) { }

    public int Width { get; }
    public int Height { get; }
    internal uint Id { get; }

    /// <summary>Takes over a smaller picture; the place is that of its upper left corner.</summary>
    public void Update(SKBitmap picture, int x, int y)
    {
        Gpu.Gl.BindTexture(TextureTarget.Texture2D, Id);
        Gpu.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)picture.Width, (uint)picture.Height, PixelFormat.Rgba, PixelType.UnsignedByte,
                             (void*)picture.GetPixels());
    }

    public void Dispose() => Gpu.Gl.DeleteTexture(Id);
}
