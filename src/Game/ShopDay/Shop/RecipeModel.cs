using Engine;

namespace Game;

/// <summary>
/// A component that shows the model of a recipe at its object, and builds it again when the language changes. It shows
/// nothing until <see cref="BuildAll"/> has run.
/// </summary>
sealed class RecipeModel(string recipe) : Component
{
    Stage? stage;
    Mood? mood;

    /// <summary>Builds the models at and below an object on worker threads. Does nothing without a window.</summary>
    public static Task BuildAll(SceneObject root, Mood mood) => Window.IsOpen
        ? Task.WhenAll(root.GetAll<RecipeModel>().Select(model => model.Build(mood)))
        : Task.CompletedTask;

    protected override void OnEnabled() => LocalizationManager.onLanguageChanged += Rebuild;
    protected override void OnDisabled() => LocalizationManager.onLanguageChanged -= Rebuild;

    async Task Build(Mood light)
    {
        mood = light;
        stage = Object.Add(await Task.Run(() => new Stage(recipe, light)));
    }

    void Rebuild()
    {
        if (mood is null) return;

        stage?.Destroy();
        stage = Object.Add(new Stage(recipe, mood));
    }
}
