using System.Collections.Concurrent;
using Engine;

namespace Game;

/// <summary>How all books of the world are drawn: one shape, and a sheet with every title and the signs of the genres.</summary>
static class BookSpines
{
    // The shader of books knows these numbers.
    const int SheetSize = 1024, Columns = 4, TitleWidth = 256, TitleHeight = 40, SignsFrom = 840, SignCell = 128, SignMargin = 4;

    static readonly Lazy<Mesh> shape = new(() => new(BookMesh.Build()));
    [OutlivesRestart("the titles stay the same")] static readonly ConcurrentDictionary<string, Material> byLanguage = [];

    public static InstancedRenderer CreateRenderer(IReadOnlyList<MeshInstance> books)
    {
        var material = byLanguage.GetOrAdd(LocalizationManager.currentLanguage, static _ => new("content/shaders/book.frag") { Values = { { "_SpineTexture", PrintTitles() } } });
        var renderer = new InstancedRenderer { Mesh = shape.Value, Materials = [material] };
        renderer.SetInstances([.. books]);
        return renderer;
    }

    static Texture PrintTitles()
    {
        using var sheet = new TextAtlas(SheetSize, SheetSize);
        foreach (var (i, title) in GenreUtility.All.SelectMany(static genre => ((LocalizedString)$"Spines_{genre}").GetColonSeparatedStrings()).Index())
            sheet.DrawText(title.ToUpper(LocalizationManager.cultureInfo), i % Columns * TitleWidth, i / Columns * TitleHeight, TitleWidth, TitleHeight);
        foreach (var genre in GenreUtility.All)
            sheet.DrawIcon($"icons/plain/genre-{genre.ToString().ToLowerInvariant()}", (int)genre * SignCell + SignMargin, SignsFrom + SignMargin, SignCell - 2 * SignMargin);
        return sheet.ToTexture();
    }
}
