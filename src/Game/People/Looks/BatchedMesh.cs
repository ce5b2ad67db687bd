using Engine;
using Framework;

namespace Game;

/// <summary>
/// Owns the one skinned mesh into which all body parts of a character are merged. The mesh is built on a worker thread
/// and freed with the character. Without a window it is built only on request.
/// </summary>
public sealed class BatchedMesh(Person body, IReadOnlyList<BodyPartInstance> parts) : Component
{
    int latestRequest;

    /// <summary>Starts building the mesh anew from the parts' present colours, if there is a window.</summary>
    public async void Rebuild()
    {
        if (Window.IsOpen) await BuildAsync();
    }

    /// <summary>
    /// Builds the mesh on a worker thread and gives it to the body, unless a newer one was asked for.
    /// </summary>
    public async Task BuildAsync()
    {
        latestRequest++;
        int request = latestRequest;
        SkinnedPart[] recipes =
            [.. parts.Where(static part => part.Prefab.model != "").Select(static part => part.ToSkinnedPart())];

        // Recipes dress for the season and the weather with "when winter" and "when rain". Any hour will do.
        string season = CharacterVisStack.CurrentDate.SeasonAsEnum.ToLowerName();
        string[] tags = ["noon", season, .. WeatherManager.todaysLightGradients?.moods ?? []];

        var mesh = await Task.Run(() =>
            Mesh.CreateSkinned(ModelLibrary.Recipes.BuildSkinned(recipes, ModelLibrary.Moods.CreateMood(tags)).Mesh));
        if (request == latestRequest && !IsDestroyed) Replace(mesh);
    }

    protected override void OnCreated() => Rebuild();

    protected override void OnDestroyed() => Replace(null);

    void Replace(Mesh? mesh)
    {
        body.Mesh?.Release();
        body.Mesh = mesh;
    }
}
