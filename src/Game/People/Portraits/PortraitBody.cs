using Engine;
using Framework;

namespace Game;

/// <summary>
/// The skinned mesh of a character's portrait. Bodies are cached. They are dressed for the season and the weather, so
/// the cache begins anew when those change.
/// </summary>
sealed record PortraitBody(Mesh Mesh, bool HoldsUmbrella)
{
    static readonly Dictionary<string, Task<PortraitBody>> cache = [];
    static string tagsOfCache = "";

    /// <summary>Builds the bodies of all characters on worker threads. Call it behind a loading screen.</summary>
    public static Task PrepareAll() => Task.WhenAll(
        from atom in CMSManager.GetAtomsOfType<CharacterPortraitAtom>()
        let template = atom.portraitObject
        where template is not null
        select Get(template.figure));

    /// <summary>Returns the body of a figure, which is built on a worker thread if it is not in the cache.</summary>
    /// <param name="recipe">Model names and options, as in a model recipe.</param>
    public static Task<PortraitBody> Get(string recipe)
    {
        // Any hour will do: the colours follow the time of day by themselves.
        string[] tags =
            ["noon", Date.Today.SeasonAsEnum.ToLowerName(), .. WeatherManager.todaysLightGradients?.moods ?? []];
        string joinedTags = string.Join(' ', tags);
        if (joinedTags != tagsOfCache)
        {
            foreach (var outdated in cache.Values.Where(static task => task.IsCompletedSuccessfully))
                outdated.Result.Mesh.Release();
            cache.Clear();
            tagsOfCache = joinedTags;
        }

        if (cache.TryGetValue(recipe, out var cached)) return cached;

        var mood = ModelLibrary.Moods.CreateMood(tags);
        return cache[recipe] = Task.Run(() => Build(recipe, mood));
    }

    static PortraitBody Build(string recipe, Mood mood)
    {
        var model = ModelLibrary.Recipes.BuildSkinned(recipe, mood);
        return new(Mesh.CreateSkinned(model.Mesh), UmbrellaHandler.HasUmbrella(model));
    }
}
