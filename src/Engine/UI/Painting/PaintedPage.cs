using SkiaSharp;

namespace Engine;

/// <summary>Painted pictures side by side, ready to be handed to the graphics card at one go. Can be filled on any thread.</summary>
sealed class PaintedPage
{
    const int Width = 2048, MostHeight = 1024;          // what a frame can hand over without being late

    readonly Shelves shelves = new(Width, MostHeight);
    readonly List<(PaintKey Key, Painted Painted, int X, int Y)> contents = [];

    public IReadOnlyList<(PaintKey Key, Painted Painted, int X, int Y)> Contents => contents;
    public SKBitmap Pixels { get; private set; } = null!;

    public static List<PaintedPage> Fill(IEnumerable<(PaintKey Key, Painted Painted)> pictures)
    {
        var pages = new List<PaintedPage>();
        foreach (var picture in pictures.OrderByDescending(it => it.Painted.Pixels!.Height))
            if (!pages.Exists(page => page.TryAdd(picture.Key, picture.Painted)))
            {
                pages.Add(new());
                pages[^1].TryAdd(picture.Key, picture.Painted);
            }
        foreach (var page in pages) page.Copy();
        return pages;
    }

    bool TryAdd(in PaintKey key, in Painted painted)
    {
        if (!shelves.TryPlace(painted.Pixels!.Width, painted.Pixels.Height, out int x, out int y)) return false;
        contents.Add((key, painted, x, y));
        return true;
    }

    void Copy()
    {
        Pixels = new(Width, shelves.End, SKColorType.Rgba8888, SKAlphaType.Premul);
        var page = Pixels.GetPixelSpan();
        foreach (var (_, painted, x, y) in contents)
        {
            var picture = painted.Pixels!;
            for (int row = 0; row < picture.Height; row++)
                picture.GetPixelSpan().Slice(row * picture.RowBytes, picture.Width * 4).CopyTo(page[((y + row) * Pixels.RowBytes + x * 4)..]);
        }
    }
}
