using Engine;
using Framework;

namespace Game;

/// <summary>
/// Draws all that is below its object as one mesh while it rests, because a furnished wagon would cost too many draw
/// calls. Whatever moves or comes below it has to report it. Batchers can be nested.
/// </summary>
sealed class ModelBatcher : Component
{
    const float SettlingSeconds = 0.5f;

    StaticBatch? batch;
    int changeCount;

    // When the longest movement will have ended. A pause stops the doors, but not the things that are put on them.
    double restsAt, restsAtUnscaled;

    /// <summary>
    /// Draws all below the batcher one by one from now on, until everything has been at rest for a while.
    /// </summary>
    /// <param name="part">An object below the batcher. If there is none above it, nothing happens.</param>
    /// <param name="seconds">How long the part will move.</param>
    public static void ReportChange(SceneObject part, float seconds = 0) =>
        part.GetInParents<ModelBatcher>()?.Rebuild(seconds + SettlingSeconds);

    protected override void OnStarted() => Rebuild(SettlingSeconds);

    // Content can hide whatever it can name, and nobody reports that.
    protected override void OnLateUpdate()
    {
        if (batch is { IsOutdated: true }) Rebuild(SettlingSeconds);
    }

    async void Rebuild(float delay)
    {
        changeCount++;
        int change = changeCount;
        restsAt = Math.Max(restsAt, Clock.Time + delay);
        restsAtUnscaled = Math.Max(restsAtUnscaled, Clock.UnscaledTime + delay);
        if (Object.Parent is { } parent) ReportChange(parent, delay);       // it has merged this one's mesh
        batch?.Dissolve();
        batch = null;
        if (!Window.IsOpen) return;

        await new Until(() => Clock.Time >= restsAt && Clock.UnscaledTime >= restsAtUnscaled);
        if (change != changeCount || IsDestroyed) return;

        var combined = await StaticBatch.CombineInBackground(Object);
        if (change == changeCount) batch = combined;
        else combined?.Dissolve();
        MainCamera.camera?.InvalidateStaticCache();
    }
}
