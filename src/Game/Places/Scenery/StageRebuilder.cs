using Engine;
using Framework;

namespace Game;

/// <summary>
/// Rebuilds the static scenery of a place when the window size or the language changes, because the ground is
/// painted for one resolution and the signs are built in one language.
/// </summary>
/// <param name="getViews">Returns the outermost views that the scene expects, its opening view first.</param>
public sealed class StageRebuilder(string place, Mood mood, Func<Viewpoint[]> getViews) : Component
{
    const float DebounceSeconds = 0.3f;         // dragging the window's edge changes its size in every frame

    int latestRequest;

    protected override void OnEnabled()
    {
        GameInitializerManaged.OnResolutionChanged += RebuildInBackground;
        LocalizationManager.onLanguageChanged += RebuildNow;
    }

    protected override void OnDisabled()
    {
        GameInitializerManaged.OnResolutionChanged -= RebuildInBackground;
        LocalizationManager.onLanguageChanged -= RebuildNow;
    }

    /// <summary>
    /// Rebuilds the place's static scenery at once on the main thread, after a language switch. A loading screen
    /// hides the pause.
    /// </summary>
    void RebuildNow()
    {
        var build = PrepareBuild();
        ReplaceStage(build());
        MainCamera.camera!.InvalidateStaticCache();
    }

    /// <summary>
    /// Rebuilds the place's static scenery on a worker thread shortly after the window was resized, unless a newer
    /// resize supersedes it.
    /// </summary>
    async void RebuildInBackground()
    {
        latestRequest++;
        int request = latestRequest;

        await new RealSeconds(DebounceSeconds);
        if (IsObsolete()) return;

        var stage = await Task.Run(PrepareBuild());
        if (!IsObsolete()) ReplaceStage(stage);

        bool IsObsolete() => request != latestRequest || IsDestroyed;
    }

    /// <summary>
    /// Captures the scene's views, and returns a function that builds the place's static scenery for them on any
    /// thread.
    /// </summary>
    Func<Stage> PrepareBuild()
    {
        var views = getViews();
        return () => new(place, mood, views);
    }

    void ReplaceStage(Stage stage)
    {
        Object.GetInChildren<Stage>()!.Destroy();
        Object.Add(stage);
        stage.GetInParents<BasePainterlyObject>()?.UpdateRendererCollection();
    }
}
