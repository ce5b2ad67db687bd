using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>What one dot of a texture holds.</summary>
enum TextureFormat { Colour, Depth, ShadowMap }

/// <summary>
/// A picture for the graphics card, which gets it when it is first drawn; until then a texture is plain data and can be made
/// on any thread, and without a window. Painted pictures are premultiplied: blend them with One, OneMinusSrcAlpha.
/// </summary>
public sealed unsafe class Texture : IDisposable
{
    const int SpareUnit = 15;                   // filling a texture must not disturb those that are ready to be drawn

    [OutlivesRestart("stands in wherever a texture is missing")] static Texture? white;

    readonly TextureFormat format;
    readonly bool tiled, mips;
    SKBitmap? picture;
    SKBitmap[] smaller = [];                    // each half as large as the one before
    GpuHandle? texture;

    internal Texture(int width, int height, TextureFormat format) => (Width, Height, this.format) = (width, height, format);

    /// <param name="mips">For pictures shown much smaller than they are, or at a slant.</param>
    public Texture(SKBitmap picture, bool tiled = false, bool mips = false) : this(picture.Width, picture.Height, TextureFormat.Colour)
    {
        (this.picture, this.tiled, this.mips) = (picture, tiled, mips);
        if (mips) smaller = [.. Shrink(picture)];
    }

    /// <summary>A drawing, painted so many dots high.</summary>
    public Texture(Picture drawing, int height) : this(Paint(drawing, height), mips: true) { }

    public static Texture White => white ??= Plain(SKColors.White);

    public int Width { get; }
    public int Height { get; }

    internal uint Id => (texture ??= CreateGpuTexture()).Id;

    /// <summary>Lays a picture over a part of it, counted from the upper left.</summary>
    internal void UploadRegion(SKBitmap part, int x, int y)
    {
        Bind(SpareUnit);
        Gpu.Gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)part.Width, (uint)part.Height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)part.GetPixels());
    }

    /// <summary>Hands the picture over now: for what must not cost time when it is first seen.</summary>
    public void EnsureUploaded() => _ = Id;

    public void Dispose()
    {
        texture?.Dispose();
        (texture, picture) = (null, null);
    }

    internal void Bind(int unit)
    {
        uint id = Id;
        Gpu.Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gpu.Gl.BindTexture(TextureTarget.Texture2D, id);
    }

    static SKBitmap Paint(Picture drawing, int height)
    {
        var picture = new SKBitmap((int)(height * drawing.FullSize.X / drawing.FullSize.Y), height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        drawing.Rasterize(canvas, new(picture.Width, height));
        return picture;
    }

    static Texture Plain(SKColor colour)
    {
        var dot = new SKBitmap(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        dot.Erase(colour);
        return new(dot);
    }

    /// <summary>Graphics cards can do this too, but where there is none it holds up a frame.</summary>
    static IEnumerable<SKBitmap> Shrink(SKBitmap picture)
    {
        while (picture.Width > 1 || picture.Height > 1)
            yield return picture = picture.Resize(new SKSizeI(Math.Max(1, picture.Width / 2), Math.Max(1, picture.Height / 2)), new SKSamplingOptions(SKFilterMode.Linear));
    }

    GpuHandle CreateGpuTexture()
    {
        var gl = Gpu.Gl;
        var made = new GpuHandle(gl.GenTexture(), static id => Gpu.Gl.DeleteTexture(id));
        gl.ActiveTexture(TextureUnit.Texture0 + SpareUnit);
        gl.BindTexture(TextureTarget.Texture2D, made.Id);
        var (inner, outer, type) = format is TextureFormat.Colour ? (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte)
                                                                  : (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt);
        gl.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)Width, (uint)Height, 0, outer, type, picture is null ? null : (void*)picture.GetPixels());
        foreach (var (i, level) in smaller.Index())
            gl.TexImage2D(TextureTarget.Texture2D, i + 1, inner, (uint)level.Width, (uint)level.Height, 0, outer, type, (void*)level.GetPixels());
        Set(TextureParameterName.TextureWrapS, tiled ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, tiled ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMinFilter, !mips ? GLEnum.Linear : tiled ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear);     // in a pattern nobody sees the seam
        if (format is TextureFormat.ShadowMap) Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);
        (picture, smaller) = (null, []);        // the graphics card has its own copy now
        return made;

        void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }
}
