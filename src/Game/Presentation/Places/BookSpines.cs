using Engine;

namespace Game;

/// <summary>How all books of the world are drawn: one shape, and a sheet with every title and the signs of the genres.</summary>
static class BookSpines
{
    // The shader of books knows these numbers.
    const int SheetSize = 1024, Columns = 4, TitleWidth = 256, TitleHeight = 40, SignsFrom = 840, SignCell = 128, SignMargin = 4;

    static readonly Lazy<Mesh> shape = new(() => new(BookShape.Build()));
    static readonly Lazy<Material> material = new(() => new("content/shaders/book.frag") { Values = { { "_SpineTexture", PrintTitles() } } });

    public static InstancedRenderer Show(IReadOnlyList<Thing> books)
    {
        var renderer = new InstancedRenderer { Mesh = shape.Value, Materials = [material.Value] };
        renderer.Show([.. books]);
        return renderer;
    }

    static Texture PrintTitles()
    {
        using var sheet = new TextSheet(SheetSize, SheetSize);
        var lines = ContentFiles.Read("tables", "titles.txt").First().Text.Split('\n');
        foreach (var (i, title) in lines.Where(line => line.StartsWith(' ')).Index())       // the others name genres
            sheet.Print(title.Trim().ToUpperInvariant(), i % Columns * TitleWidth, i / Columns * TitleHeight, TitleWidth, TitleHeight);
        foreach (var genre in GenreUtility.All)
            sheet.Draw($"icons/plain/genre-{genre.ToString().ToLowerInvariant()}", (int)genre * SignCell + SignMargin, SignsFrom + SignMargin, SignCell - 2 * SignMargin);
        return sheet.ToTexture();
    }
}
