using System.Collections.Concurrent;
using System.Numerics;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>
/// An SVG vector picture, named by its path in <c>content/pictures</c>: <c>Picture panel = "kit/panel-paper"</c>.
/// It is rasterized at the size at which it is shown. Can be used on any thread.
/// </summary>
public class Picture
{
    [OutlivesRestart("picture files do not change")]
    static readonly ConcurrentDictionary<string, Picture> cache = new();

    readonly Lazy<SKPicture?>? drawing;
    readonly Vector2 viewBoxOrigin;
    SKBitmap? hitMask;

    Picture(string name, Func<TextReader> openSvg)
    {
        Name = name;
        drawing = new(() => ReadDrawing(openSvg));

        // Layout needs only the root element's attributes, so the rest is not parsed until it is rasterized.
        using var svg = openSvg();
        using var reader = XmlReader.Create(svg);
        try
        {
            (viewBoxOrigin, FullSize, SliceBorders, Outset) = SvgFile.ReadHeader(reader);
        }
        catch (Exception error)
        {
            LogDamage(error, reader);
            FullSize = Placeholder.FullSize;
            drawing = new(value: null);
        }
    }

    /// <summary>Creates a picture that a derived class draws.</summary>
    private protected Picture(string name, Vector2 size)
    {
        Name = name;
        FullSize = size;
    }

    /// <summary>The picture that stands in for one that does not exist or is damaged.</summary>
    public static Picture Placeholder => cache.GetOrAdd("placeholder", static name => Parse(name, """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">
        <path fill="#F0F" stroke="#000" stroke-width="4" d="M4 4H60V60H4ZL60 60M60 4L4 60"/>
        </svg>
        """));

    public string Name { get; }

    /// <summary>
    /// How far a UI picture, with its shadow, reaches beyond each side of the rectangle in which it is drawn.
    /// </summary>
    public Edges Outset { get; }

    /// <summary>
    /// The picture's nine-slice borders, which keep their size while the middle stretches. If both borders of an axis
    /// are 0, the picture is scaled as a whole to fit that axis.
    /// </summary>
    public Edges SliceBorders { get; }

    /// <summary>
    /// The natural size of the picture in canvas units, without the margin that overhangs its rectangle.
    /// </summary>
    public Vector2 Size => FullSize - Outset.TotalSize;

    /// <summary>The size that the picture asks of layout: its nine-slice borders, or else its natural size.</summary>
    public Vector2 MinSize => new(
        SliceBorders.TotalSize.X > 0 ? SliceBorders.TotalSize.X - Outset.TotalSize.X : Size.X,
        SliceBorders.TotalSize.Y > 0 ? SliceBorders.TotalSize.Y - Outset.TotalSize.Y : Size.Y);

    /// <summary>
    /// The size of the picture's SVG view box, including the outer margin for overhang such as a shadow.
    /// </summary>
    internal Vector2 FullSize { get; }

    /// <summary>Loads a picture by name, or takes it from the cache.</summary>
    /// <remarks>A damaged file gives a picture that looks like <see cref="Placeholder"/>. The log says why.</remarks>
    /// <exception cref="FormatException">No picture has this name.</exception>
    public static implicit operator Picture(string name) => cache.GetOrAdd(name, Load);

    public override string ToString() => Name;

    /// <summary>
    /// Returns the picture with an address that a text gives. If there is none, returns <see cref="Placeholder"/> and
    /// logs an error.
    /// </summary>
    public static Picture FromText(string address)
    {
        if (Exists(address)) return address;

        Log.Error($"[Picture] there is no picture '{address}', which a text names");
        return Placeholder;
    }

    /// <summary>Returns whether a picture has the given address.</summary>
    public static bool Exists(string address) => File.Exists(SvgFile.GetPath(address));

    /// <summary>Returns a variant of a picture from a file, whose SVG source text has been changed.</summary>
    /// <param name="variant">Names the change. The same name gives the same picture again.</param>
    public Picture Edit(string variant, Func<string, string> change) => cache.GetOrAdd($"{Name} {variant}", key =>
    {
        if (this == Placeholder) return this;

        string svg = change(File.ReadAllText(SvgFile.GetPath(Name)));
        return Parse(key, svg);
    });

    /// <summary>Creates a picture from SVG source text instead of a file.</summary>
    internal static Picture Parse(string name, string svg) => new(name, () => new StringReader(svg));

    /// <summary>Rasterizes the whole picture onto a bitmap canvas at the given size in pixels.</summary>
    internal void Rasterize(SKCanvas canvas, Vector2 pixelSize)
    {
        canvas.Scale(pixelSize.X / FullSize.X, pixelSize.Y / FullSize.Y);
        canvas.Translate(-viewBoxOrigin.X, -viewBoxOrigin.Y);
        Draw(canvas);
    }

    /// <summary>Returns whether the picture can be rasterized at a height in pixels by now.</summary>
    internal virtual bool IsReadyFor(float pixelHeight) => true;

    /// <summary>Makes the picture ready for a height in pixels within some frames. Main thread only.</summary>
    internal virtual void PrepareFor(float pixelHeight) { }

    /// <summary>Returns the picture's opacity at a point, from 0 to 1, for hit testing.</summary>
    /// <param name="normalized">The point as fractions of <see cref="Size"/>, from the bottom left.</param>
    internal float AlphaAt(Vector2 normalized)
    {
        hitMask ??= RasterImage.Rasterize(new(this, (int)FullSize.X, FullSize.Y)).Pixels!;
        int x = (int)(Outset.Left + normalized.X * Size.X) + RasterImage.Margin;
        int y = (int)(Outset.Top + (1 - normalized.Y) * Size.Y) + RasterImage.Margin;
        return hitMask.GetPixel(x, y).Alpha / 255f;
    }

    /// <summary>Draws the picture in canvas units.</summary>
    private protected virtual void Draw(SKCanvas canvas)
    {
        if (drawing!.Value is { } picture)
        {
            canvas.DrawPicture(picture);
            return;
        }

        canvas.Translate(viewBoxOrigin.X, viewBoxOrigin.Y);
        canvas.Scale(FullSize.X / Placeholder.FullSize.X, FullSize.Y / Placeholder.FullSize.Y);
        canvas.DrawPicture(Placeholder.drawing!.Value);
    }

    static Picture Load(string name)
    {
        string file = SvgFile.GetPath(name);
        if (!File.Exists(file)) throw new FormatException($"there is no picture '{name}'");
        return new(name, () => File.OpenText(file));
    }

    /// <summary>Returns what to draw, or null if the file is damaged, which the log then says.</summary>
    SKPicture? ReadDrawing(Func<TextReader> openSvg)
    {
        try
        {
            using var svg = openSvg();
            return new SKSvg().FromSvg(svg.ReadToEnd()) ?? throw new FormatException("there is nothing to draw");
        }
        catch (Exception error)
        {
            LogDamage(error);
            return null;
        }
    }

    void LogDamage(Exception error, XmlReader? reader = null) =>
        Log.Error($"[Picture] {SvgFile.Explain($"pictures/{Name}.svg", error, reader).Message}");
}
