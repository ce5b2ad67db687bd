using Engine;

namespace Game;

/// <summary>What the world is made from: moods, movements, models. Read once, by whoever asks first; can be used on any thread.</summary>
public static class Workshop
{
    static readonly Lazy<MoodTable> moods = new(() => new("moods.txt", ContentFiles.Read("tables", "moods.txt").First().Text, "morning", "noon", "dusk", "night"));
    static readonly Lazy<Clips> clips = new(() => new(ContentFiles.Read("clips", "*.txt")));
    static readonly Lazy<Recipes> recipes = new(() => ReadRecipes(ContentFiles.Read("models", "*.txt")));

    public static MoodTable Moods => moods.Value;
    public static Clips Clips => clips.Value;
    public static Recipes Recipes => recipes.Value;

    /// <summary>Reads everything, so that a mistake shows at the start already.</summary>
    public static Task Open() => Task.Run(static () => Recipes);

    public static Recipes ReadRecipes(IEnumerable<(string File, string Text)> files)
    {
        var recipes = new Recipes(Moods, Clips) { Keys = Language.ReadTexts("texts/en").Keys };
        BookVerbs.AddTo(recipes, Moods);
        recipes.Load(files);
        return recipes;
    }
}
