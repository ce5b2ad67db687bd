using Engine;
using Framework;

namespace Game;

/// <summary>
/// The game's library of 3D model recipes, animation clips and lighting moods. Each is loaded from the content
/// folder on first use, and can be used on any thread.
/// </summary>
public static class ModelLibrary
{
    static readonly Lazy<MoodTable> moods = new(LoadMoods);
    static readonly Lazy<ClipLibrary> clips = new(() => new(ContentFiles.Read("clips", "*.txt")));
    static readonly Lazy<ModelRecipes> recipes = new(() => LoadRecipes(ContentFiles.Read("models", "*.txt")));

    public static MoodTable Moods => moods.Value;
    public static ClipLibrary Clips => clips.Value;
    public static ModelRecipes Recipes => recipes.Value;

    /// <summary>
    /// Loads all 3D model recipes, animation clips and lighting moods on worker threads, so that mistakes show at
    /// start-up.
    /// </summary>
    public static Task LoadAsync() => ContentError.WhenAll(
        Task.Run(static () => Moods), Task.Run(static () => Clips), Task.Run(static () => Recipes));

    /// <summary>
    /// Parses the text files that describe 3D models, and validates them against the game's palette colours, animation
    /// clips, text keys and modelling commands.
    /// </summary>
    public static ModelRecipes LoadRecipes(IEnumerable<(string File, string Text)> files)
    {
        var textKeys = Language.LoadTexts(Language.OriginalID).Keys;
        var loaded = new ModelRecipes(Moods, Clips) { TextKeys = textKeys };
        BookVerbs.AddTo(loaded, Moods);
        PathVerbs.AddTo(loaded);
        loaded.Load(files);
        return loaded;
    }

    /// <summary>Lists the names of the objects that the recipe of a place or another model brings along.</summary>
    public static IEnumerable<string> GetObjectNames(string model)
    {
        string[] verbs = ["piece", "hang", "who", "spot"];
        return
        [
            .. verbs.SelectMany(verb => Recipes.GetLines(model, verb)).Select(static line => line.Words[0]),
            .. Recipes.GetPaths(model, PathKind.Free).Select(static path => path.Name),
            .. Recipes.GetShots(model).Select(static shot => shot.Name),
        ];
    }

    static MoodTable LoadMoods()
    {
        var (name, text) = ContentFiles.Read("tables", "moods.txt").First();
        return new(name, text, timesOfDay: ["morning", "noon", "dusk", "night"]);
    }
}
