using Engine;

namespace Game;

/// <summary>
/// Rebuilds the static scenery of a place when the window size or the language changes, because the ground texture is
/// painted for one viewport and the signs are built in one language.
/// </summary>
public sealed class StageRebuilder(string place, Mood mood) : Component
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
    /// Rebuilds the scenery on the main thread. A loading screen hides this during a language switch.
    /// </summary>
    void RebuildNow()
    {
        var build = PrepareBuild();
        ReplaceStage(build());
        MainCamera.camera!.InvalidateStaticCache();
    }

    /// <summary>Rebuilds the scenery on a worker thread after a short delay, unless a newer request comes.</summary>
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

    /// <summary>Captures the camera and screen size, and returns a scenery builder that runs on any thread.</summary>
    Func<Stage> PrepareBuild()
    {
        var viewProjection = MainCamera.camera!.ViewProjection;
        var viewportSize = Screen.Size;
        return () => new(place, mood, viewProjection, viewportSize);
    }

    void ReplaceStage(Stage stage)
    {
        Object.GetInChildren<Stage>()!.Destroy();
        Object.Add(stage);
    }
}
