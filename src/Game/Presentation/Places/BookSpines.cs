using System.Collections.Concurrent;
using Engine;

namespace Game;

/// <summary>
/// Creates the instanced renderers for books on shelves. All books share one mesh and, for each language, one texture
/// atlas with the titles and genre icons for their spines.
/// </summary>
static class BookSpines
{
    // The layout of the atlas, in texels. It must match content/shaders/book.frag.
    const int AtlasSize = 1024;
    const int TitleColumns = 4, TitleWidth = 256, TitleHeight = 40;
    const int IconRowTop = 840, IconCellSize = 128, IconMargin = 4;

    static readonly Lazy<Mesh> mesh = new(() => new(BookMesh.Build()));

    [OutlivesRestart("the titles stay the same")]
    static readonly ConcurrentDictionary<string, Material> materialsByLanguage = [];

    /// <summary>Creates a renderer that draws books in one draw call, with titles in the current language.</summary>
    public static InstancedRenderer CreateRenderer(IReadOnlyList<MeshInstance> books)
    {
        var material = materialsByLanguage.GetOrAdd(LocalizationManager.currentLanguage, static _ => CreateMaterial());
        var renderer = new InstancedRenderer { Mesh = mesh.Value, Materials = [material] };
        renderer.SetInstances([.. books]);
        return renderer;
    }

    static Material CreateMaterial()
    {
        using var atlas = new TextAtlas(AtlasSize, AtlasSize);
        DrawTitles(atlas);
        DrawGenreIcons(atlas);
        return new("content/shaders/book.frag") { Values = { { "_SpineTexture", atlas.ToTexture() } } };
    }

    static void DrawTitles(TextAtlas atlas)
    {
        var titles = GenreUtility.All
            .SelectMany(static genre => ((LocalizedString)$"Spines_{genre}").GetColonSeparatedStrings());
        foreach (var (index, title) in titles.Index())
        {
            int x = index % TitleColumns * TitleWidth;
            int y = index / TitleColumns * TitleHeight;
            atlas.DrawText(title.ToUpper(LocalizationManager.cultureInfo), x, y, TitleWidth, TitleHeight);
        }
    }

    static void DrawGenreIcons(TextAtlas atlas)
    {
        foreach (var genre in GenreUtility.All)
        {
            string icon = $"icons/plain/genre-{genre.ToLowerName()}";
            int x = (int)genre * IconCellSize + IconMargin;
            atlas.DrawIcon(icon, x, IconRowTop + IconMargin, IconCellSize - 2 * IconMargin);
        }
    }
}
