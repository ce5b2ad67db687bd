using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>
/// A drawing from <c>content/pictures</c>, named by its path there: <c>Picture panel = "kit/panel-paper"</c>. Being made
/// of lines, it is painted at whatever size it is shown in. Can be used on any thread.
/// </summary>
public sealed class Picture
{
    [OutlivesRestart("files do not change")] static readonly ConcurrentDictionary<string, Picture> known = new();

    readonly Lazy<SKPicture> drawing;
    SKBitmap? mask;

    Picture(string name, Func<TextReader> open)
    {
        Name = name;
        drawing = new(() =>
        {
            using var text = open();
            return new SKSvg().FromSvg(text.ReadToEnd()) ?? throw new ContentError("cannot be drawn", name);
        });
        using var start = open();
        using var reader = XmlReader.Create(start);
        reader.MoveToContent();
        float[] box = Numbers(reader.GetAttribute("viewBox"));
        (Corner, FullSize) = (new(box[0], box[1]), new(box[2], box[3]));
        (SliceBorders, Outset) = (ReadEdges(reader, "data-slice"), ReadEdges(reader, "data-outset"));
    }

    public string Name { get; }

    /// <summary>How far shadows and the like reach beyond the rectangle of whoever shows the picture.</summary>
    public Edges Outset { get; }

    /// <summary>Corners that keep their size while the rest is stretched. A pair of 0: not stretched in that direction.</summary>
    public Edges SliceBorders { get; }

    /// <summary>The size it was drawn for, without the outset.</summary>
    public Vector2 Size => FullSize - Outset.TotalSize;

    /// <summary>As small as it can be shown: its corners, or all of it.</summary>
    public Vector2 MinSize => new(
        SliceBorders.Left + SliceBorders.Right > 0 ? SliceBorders.TotalSize.X - Outset.TotalSize.X : Size.X,
        SliceBorders.Top + SliceBorders.Bottom > 0 ? SliceBorders.TotalSize.Y - Outset.TotalSize.Y : Size.Y);

    /// <summary>The size of the whole drawing.</summary>
    internal Vector2 FullSize { get; }
    Vector2 Corner { get; }

    public static implicit operator Picture(string name) => known.GetOrAdd(name, static name =>
    {
        string file = Path.Combine(AppContext.BaseDirectory, "content", "pictures", name + ".svg");
        return File.Exists(file) ? new(name, () => File.OpenText(file)) : throw new FormatException($"there is no picture '{name}'");
    });

    public override string ToString() => Name;

    /// <summary>A drawing that is no file.</summary>
    internal static Picture Parse(string name, string svg) => new(name, () => new StringReader(svg));

    /// <summary>Fills so many pixels with the whole drawing.</summary>
    internal void Rasterize(SKCanvas canvas, Vector2 pixels)
    {
        canvas.Scale(pixels.X / FullSize.X, pixels.Y / FullSize.Y);
        canvas.Translate(-Corner.X, -Corner.Y);
        canvas.DrawPicture(drawing.Value);
    }

    /// <param name="place">In shares of the rectangle without the outset, from the lower left.</param>
    internal float AlphaAt(Vector2 place)
    {
        mask ??= RasterImage.Rasterize(new(this, (int)FullSize.X, FullSize.Y)).Pixels!;
        return mask.GetPixel((int)(Outset.Left + place.X * Size.X) + RasterImage.Margin, (int)(Outset.Top + (1 - place.Y) * Size.Y) + RasterImage.Margin).Alpha / 255f;
    }

    static Edges ReadEdges(XmlReader reader, string name) =>
        Numbers(reader.GetAttribute(name)) is [var left, var top, var right, var bottom] ? new(left, top, right, bottom) : default;

    static float[] Numbers(string? text) =>
        [.. (text ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
}
