using System.Collections.Concurrent;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>The texel format of a texture.</summary>
enum TextureFormat
{
    /// <summary>Four channels of 8 bits, from 0 to 1.</summary>
    Colour,

    /// <summary>Four floating-point channels of 16 bits, for high dynamic range (HDR).</summary>
    HighRangeColour,

    /// <summary>24-bit depth.</summary>
    Depth,

    /// <summary>24-bit depth that a shadow sampler compares.</summary>
    ShadowMap,
}

/// <summary>
/// A 2D texture that is uploaded to the GPU on first use, so it can be created on any thread and without a window.
/// Rasterized pictures have premultiplied alpha: blend them with One, OneMinusSrcAlpha.
/// </summary>
public sealed unsafe class Texture : IDisposable
{
    const int UploadUnit = 15;                  // a unit of its own, so that uploads leave the bound textures alone
    const int NamedHeight = 256;                // pixels

    [OutlivesRestart("it never changes")] static Texture? white;

    [OutlivesRestart("picture files do not change")]
    static readonly ConcurrentDictionary<string, Texture> named = [];

    readonly TextureFormat format;
    readonly bool isTiling, hasMipmaps;
    SKBitmap[] levels = [];                     // the bitmap and its mipmaps, until the upload
    GpuHandle? handle;

    /// <summary>Creates a texture from an RGBA bitmap, and takes ownership of it.</summary>
    public Texture(SKBitmap bitmap, bool isTiling = false, bool hasMipmaps = false)
        : this(bitmap.Width, bitmap.Height, TextureFormat.Colour)
    {
        this.isTiling = isTiling;
        this.hasMipmaps = hasMipmaps;
        levels = hasMipmaps ? [bitmap, .. GenerateMipmaps(bitmap)] : [bitmap];
    }

    /// <summary>Creates a mipmapped texture by rasterizing a vector picture at a height in pixels.</summary>
    public Texture(Picture picture, int height) : this(Rasterize(picture, height), hasMipmaps: true) { }

    internal Texture(int width, int height, TextureFormat format)
    {
        (Width, Height) = (width, height);
        this.format = format;
    }

    /// <summary>A texture of one white texel, which stands in wherever a texture is missing.</summary>
    public static Texture White => white ??= CreateSolid(SKColors.White);

    public int Width { get; }
    public int Height { get; }

    /// <summary>Returns the shared texture that shows a picture in <c>content/pictures</c>.</summary>
    /// <exception cref="FormatException">No picture has this name.</exception>
    public static implicit operator Texture(string picture) =>
        named.GetOrAdd(picture, static name => new(name, NamedHeight));

    internal uint Id => (handle ??= CreateGpuTexture()).Id;

    /// <summary>Uploads the texture now, so that its first draw causes no hitch. Main thread only.</summary>
    public void EnsureUploaded() => _ = Id;

    public void Dispose()
    {
        handle?.Dispose();
        handle = null;
        DisposeBitmaps();
    }

    /// <summary>Overwrites part of the texture with a bitmap, at a position in texels from the top left.</summary>
    internal void UploadRegion(SKBitmap source, int x, int y)
    {
        Bind(UploadUnit);
        Gpu.Gl.TexSubImage2D(
            TextureTarget.Texture2D, 0, x, y, (uint)source.Width, (uint)source.Height,
            PixelFormat.Rgba, PixelType.UnsignedByte, (void*)source.GetPixels());
    }

    internal void Bind(int unit)
    {
        uint id = Id;                           // first, because an upload changes the active unit
        Gpu.Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gpu.Gl.BindTexture(TextureTarget.Texture2D, id);
    }

    static SKBitmap Rasterize(Picture picture, int height)
    {
        int width = (int)(height * picture.FullSize.X / picture.FullSize.Y);
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        picture.Rasterize(canvas, new(width, height));
        return bitmap;
    }

    static Texture CreateSolid(SKColor colour)
    {
        var texel = new SKBitmap(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        texel.Erase(colour);
        return new(texel);
    }

    // The driver could do this, but a software rasterizer would delay a frame for it.
    static IEnumerable<SKBitmap> GenerateMipmaps(SKBitmap level)
    {
        while (level.Width > 1 || level.Height > 1)
        {
            var halfSize = new SKSizeI(Math.Max(1, level.Width / 2), Math.Max(1, level.Height / 2));
            level = level.Resize(halfSize, new SKSamplingOptions(SKFilterMode.Linear));
            yield return level;
        }
    }

    static void SetParameter(TextureParameterName name, GLEnum value) =>
        Gpu.Gl.TexParameter(TextureTarget.Texture2D, name, (int)value);

    GpuHandle CreateGpuTexture()
    {
        var gl = Gpu.Gl;
        long bytes = (long)Width * Height * (format is TextureFormat.HighRangeColour ? 8 : 4);
        if (hasMipmaps) bytes += bytes / 3;
        Gpu.TextureBytes += bytes;
        var created = new GpuHandle(gl.GenTexture(), id =>
        {
            Gpu.Gl.DeleteTexture(id);
            Gpu.TextureBytes -= bytes;
        });
        gl.ActiveTexture(TextureUnit.Texture0 + UploadUnit);
        gl.BindTexture(TextureTarget.Texture2D, created.Id);

        if (levels.Length == 0) UploadLevel(0, Width, Height, null);
        foreach (var (i, level) in levels.Index()) UploadLevel(i, level.Width, level.Height, (void*)level.GetPixels());
        SetSamplerState();
        DisposeBitmaps();                       // the GPU has its own copy now
        return created;
    }

    /// <summary>Frees the bitmaps at once: the garbage collector does not know how large they are.</summary>
    void DisposeBitmaps()
    {
        foreach (var level in levels) level.Dispose();
        levels = [];
    }

    void UploadLevel(int level, int width, int height, void* pixels)
    {
        var (internalFormat, pixelFormat, pixelType) = format switch
        {
            TextureFormat.Colour => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
            TextureFormat.HighRangeColour => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
            _ => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        };
        Gpu.Gl.TexImage2D(
            TextureTarget.Texture2D, level, internalFormat, (uint)width, (uint)height, 0,
            pixelFormat, pixelType, pixels);
    }

    void SetSamplerState()
    {
        var wrap = isTiling ? GLEnum.Repeat : GLEnum.ClampToEdge;
        SetParameter(TextureParameterName.TextureWrapS, wrap);
        SetParameter(TextureParameterName.TextureWrapT, wrap);

        // Tiling noise does without trilinear filtering: the seam between mip levels is invisible in it.
        var mipmapFilter = isTiling ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear;
        SetParameter(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        SetParameter(TextureParameterName.TextureMinFilter, hasMipmaps ? mipmapFilter : GLEnum.Linear);

        if (format is TextureFormat.ShadowMap)
            SetParameter(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);
    }
}
