using Engine;

namespace Game;

/// <summary>What the world is made from: moods, movements, models. Read once, by whoever asks first; can be used on any thread.</summary>
public static class ModelLibrary
{
    static readonly Lazy<MoodTable> moods = new(() => new("moods.txt", ContentFiles.Read("tables", "moods.txt").First().Text, "morning", "noon", "dusk", "night"));
    static readonly Lazy<ClipLibrary> clips = new(() => new(ContentFiles.Read("clips", "*.txt")));
    static readonly Lazy<ModelRecipes> recipes = new(() => LoadRecipes(ContentFiles.Read("models", "*.txt")));

    public static MoodTable Moods => moods.Value;
    public static ClipLibrary Clips => clips.Value;
    public static ModelRecipes Recipes => recipes.Value;

    /// <summary>Reads everything, so that a mistake shows at the start already.</summary>
    public static Task LoadAsync() => Task.Run(static () => Recipes);

    public static ModelRecipes LoadRecipes(IEnumerable<(string File, string Text)> files)
    {
        var recipes = new ModelRecipes(Moods, Clips) { TextKeys = Language.LoadTexts("texts/en").Keys };
        BookVerbs.AddTo(recipes, Moods);
        recipes.Load(files);
        return recipes;
    }
}
