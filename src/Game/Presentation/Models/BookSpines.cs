using System.Collections.Concurrent;
using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Creates the instanced renderers for books on shelves. All books share one mesh, and a texture atlas with the genre
/// icons and titles for their spines. Each language has one atlas for the books that are only scenery, and one for the
/// shop's stock, which has the titles of the whole catalogue.
/// </summary>
public static class BookSpines
{
    // The layout of an atlas, in texels: a row of icons, and the titles below. It must match content/shaders/book.frag.
    const int AtlasWidth = 2048;
    const int IconCellSize = 128, IconMargin = 4;
    const int TitleColumns = 8, TitleWidth = 256, TitleHeight = 40;

    const float MaxRoundness = 0.99f;           // it travels in the fraction of the genre's number

    static readonly Lazy<Mesh> mesh = new(() => new(BookMesh.Build()));
    static readonly Lazy<int[]> genrePaints = new(() => [.. GenreUtility.All.Select(FindPaint)]);
    static readonly ConcurrentDictionary<string, Material> stockMaterials = [];

    [OutlivesRestart("the titles stay the same")]
    static readonly ConcurrentDictionary<string, Material> sceneryMaterials = [];

    // In a field that a restart resets, because the restart loads all books anew.
    static BookProfile[] Catalogue => field ??= [.. CMSManager.AllAssets.OfType<BookProfile>()];

    /// <summary>Creates a renderer that draws a model's books in one draw call, in the current language.</summary>
    public static InstancedRenderer CreateRenderer(IReadOnlyList<MeshInstance> books)
    {
        var material = sceneryMaterials.GetOrAdd(
            LocalizationManager.currentLanguage, static _ => CreateMaterial(GetSceneryTitles()));
        var renderer = new InstancedRenderer { Mesh = mesh.Value, Materials = [material] };
        renderer.SetInstances([.. books]);
        return renderer;
    }

    /// <summary>Creates an empty, dynamic renderer for books of the shop's stock.</summary>
    public static InstancedRenderer CreateStockRenderer() =>
        new() { Mesh = mesh.Value, Materials = [GetStockMaterial()], IsDynamic = true };

    /// <summary>
    /// Returns the material for the shop's stock in the current language. The first call for a language is slow, and
    /// may be made on any thread.
    /// </summary>
    public static Material GetStockMaterial() => stockMaterials.GetOrAdd(
        LocalizationManager.currentLanguage,
        static _ => CreateMaterial([.. Catalogue.Select(static book => book.GetTitleLocalized())]));

    /// <summary>Draws the atlas for the shop's stock on a worker thread, unless there is no window.</summary>
    public static Task PrepareStock() => Window.IsOpen ? Task.Run(GetStockMaterial) : Task.CompletedTask;

    /// <summary>Returns the index of a book's title in the atlas of the shop's stock, or -1 for no book.</summary>
    public static int GetTitleIndex(BookProfile? book) => Array.IndexOf(Catalogue, book);

    /// <summary>Packs the look of one book into the four numbers that the book shader reads.</summary>
    public static Vector4 GetShaderData(Genre genre, float roundness, float cover, int titleIndex) =>
        new(genrePaints.Value[(int)genre], (int)genre + Math.Clamp(roundness, 0, MaxRoundness), cover, titleIndex);

    static int FindPaint(Genre genre) => ModelLibrary.Moods.Paints.ToList().IndexOf(genre.ToLowerName());

    static string[] GetSceneryTitles() =>
        [.. GenreUtility.All.SelectMany(static genre => Text.Key($"Spines_{genre}").GetColonSeparatedStrings())];

    static Material CreateMaterial(string[] titles)
    {
        int rowCount = (titles.Length + TitleColumns - 1) / TitleColumns;
        using var atlas = new TextAtlas(AtlasWidth, IconCellSize + rowCount * TitleHeight);
        DrawGenreIcons(atlas);
        DrawTitles(atlas, titles);
        return new("content/shaders/book.frag") { Values = { { "_SpineTexture", atlas.ToTexture() } } };
    }

    static void DrawTitles(TextAtlas atlas, string[] titles)
    {
        foreach (var (index, title) in titles.Index())
        {
            int x = index % TitleColumns * TitleWidth;
            int y = IconCellSize + index / TitleColumns * TitleHeight;
            atlas.DrawText(title.ToUpper(LocalizationManager.cultureInfo), x, y, TitleWidth, TitleHeight);
        }
    }

    static void DrawGenreIcons(TextAtlas atlas)
    {
        foreach (var genre in GenreUtility.All)
        {
            string icon = $"icons/plain/genre-{genre.ToLowerName()}";
            atlas.DrawIcon(icon, (int)genre * IconCellSize + IconMargin, IconMargin, IconCellSize - 2 * IconMargin);
        }
    }
}
