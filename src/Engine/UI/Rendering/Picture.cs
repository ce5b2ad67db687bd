using System.Collections.Concurrent;
using System.Globalization;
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

    readonly Lazy<SKPicture>? drawing;
    readonly Vector2 viewBoxOrigin;
    SKBitmap? hitMask;

    Picture(string name, Func<TextReader> openSvg)
    {
        Name = name;
        drawing = new(() =>
        {
            using var svg = openSvg();
            return new SKSvg().FromSvg(svg.ReadToEnd()) ?? throw new ContentError("cannot be drawn", name);
        });

        // Layout needs only the root element's attributes, so the rest is not parsed until it is rasterized.
        using var header = openSvg();
        using var reader = XmlReader.Create(header);
        reader.MoveToContent();

        float[] viewBox = ParseNumbers(reader.GetAttribute("viewBox"));
        viewBoxOrigin = new(viewBox[0], viewBox[1]);
        FullSize = new(viewBox[2], viewBox[3]);
        SliceBorders = ParseEdges(reader.GetAttribute("data-slice"));
        Outset = ParseEdges(reader.GetAttribute("data-outset"));
    }

    /// <summary>Creates a picture that a derived class draws.</summary>
    private protected Picture(string name, Vector2 size)
    {
        Name = name;
        FullSize = size;
    }

    /// <summary>The picture that stands in for one that content names and that does not exist.</summary>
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
    /// <exception cref="FormatException">No picture has this name.</exception>
    public static implicit operator Picture(string name) => cache.GetOrAdd(name, Load);

    public override string ToString() => Name;

    /// <summary>Returns a variant of a picture from a file, whose SVG source text has been changed.</summary>
    /// <param name="variant">Names the change. The same name gives the same picture again.</param>
    public Picture Edit(string variant, Func<string, string> change) => cache.GetOrAdd($"{Name} {variant}", key =>
    {
        string svg = change(File.ReadAllText(GetFilePath(Name)));
        return Parse(key, svg);
    });

    /// <summary>Returns the full path of the SVG file of a named picture.</summary>
    internal static string GetFilePath(string name) =>
        Path.Combine(AppContext.BaseDirectory, "content", "pictures", name + ".svg");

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
    private protected virtual void Draw(SKCanvas canvas) => canvas.DrawPicture(drawing!.Value);

    static Picture Load(string name)
    {
        string file = GetFilePath(name);
        if (!File.Exists(file)) throw new FormatException($"there is no picture '{name}'");
        return new(name, () => File.OpenText(file));
    }

    static Edges ParseEdges(string? text) =>
        ParseNumbers(text) is [var left, var top, var right, var bottom] ? new(left, top, right, bottom) : default;

    static float[] ParseNumbers(string? text)
    {
        string[] numbers = (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return [.. numbers.Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
    }
}
