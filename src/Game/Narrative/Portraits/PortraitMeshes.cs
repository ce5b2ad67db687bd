using Engine;

namespace Game;

/// <summary>
/// The cache of the skinned meshes that portraits show. The figures are dressed for the season and the weather, so the
/// cache begins anew when those change.
/// </summary>
static class PortraitMeshes
{
    static readonly Dictionary<string, Task<Mesh>> meshes = [];
    static string tagsOfCache = "";

    /// <summary>Builds the figures of all characters on worker threads. Call it behind a loading screen.</summary>
    public static Task Prepare() => Task.WhenAll(
        from atom in CMSManager.GetAtomsOfType<CharacterPortraitAtom>()
        let template = atom.portraitObject
        where template is not null
        select Get(template.figure));

    /// <summary>Returns the mesh of a figure, which is built on a worker thread if it is not in the cache.</summary>
    /// <param name="recipe">Model names and options, as in a model recipe.</param>
    public static Task<Mesh> Get(string recipe)
    {
        // Any hour will do: the colours follow the time of day by themselves.
        string[] tags =
            ["noon", Date.Today.SeasonAsEnum.ToLowerName(), .. WeatherManager.todaysLightGradients?.moods ?? []];
        string joinedTags = string.Join(' ', tags);
        if (joinedTags != tagsOfCache)
        {
            foreach (var outdated in meshes.Values.Where(static task => task.IsCompletedSuccessfully))
                outdated.Result.Release();
            meshes.Clear();
            tagsOfCache = joinedTags;
        }

        if (meshes.TryGetValue(recipe, out var cached)) return cached;

        var mood = ModelLibrary.Moods.CreateMood(tags);
        return meshes[recipe] = Task.Run(() => Mesh.CreateSkinned(ModelLibrary.Recipes.BuildSkinned(recipe, mood).Mesh));
    }
}
