using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that shows the model of a recipe at its object, and builds it again when the language changes. It shows
/// nothing until <see cref="BuildAll"/> has run.
/// </summary>
sealed class RecipeModel(string recipe) : Component
{
    SceneObject? shown;
    Mood? mood;

    /// <summary>Whether the model moves, and so must stay out of the renderer's cache of static scenery.</summary>
    public bool IsDynamic { get; init; }

    /// <summary>Builds the models at and below an object on worker threads. Does nothing without a window.</summary>
    public static Task BuildAll(SceneObject root, Mood mood) => Window.IsOpen
        ? Task.WhenAll(root.GetAll<RecipeModel>().Select(model => model.Build(mood)))
        : Task.CompletedTask;

    // Also while the model is hidden, because it may have lettering on it when it appears.
    protected override void OnCreated() => LocalizationManager.onLanguageChanged += Rebuild;
    protected override void OnDestroyed() => LocalizationManager.onLanguageChanged -= Rebuild;

    async Task Build(Mood light)
    {
        mood = light;
        Show(await Task.Run(() => Diorama.BuildAddition(recipe, light)));
    }

    void Rebuild()
    {
        if (mood is not null) Show(Diorama.BuildAddition(recipe, mood));
    }

    void Show(SceneObject built)
    {
        foreach (var renderer in built.GetAll<Renderer>()) renderer.IsDynamic |= IsDynamic;
        foreach (var shadows in built.GetAll<BlobShadowGroup>()) shadows.IsDynamic = IsDynamic;
        if (IsDynamic)
        {
            foreach (var shape in built.GetAll<ProxyShadowBase>())
                shape.ActiveInQuality = ProxyShadowQualityFlag.HighQualityOnly;
        }

        ModelBatcher.ReportChange(Object);
        shown?.Destroy();
        shown = Object.Add(built);
        built.GetInParents<BasePainterlyObject>()?.UpdateRendererCollection();
    }
}
