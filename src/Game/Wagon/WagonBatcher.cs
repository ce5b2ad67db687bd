using Engine;
using Framework;

namespace Game;

/// <summary>
/// Draws all that is below its object as one mesh while it rests, because a furnished wagon would cost too many draw
/// calls. Whatever moves, comes or goes in the wagon has to report it. Batchers can be nested.
/// </summary>
sealed class WagonBatcher : Component
{
    const float SettlingSeconds = 0.5f;

    StaticBatch? batch;
    int changeCount;

    // When the longest movement will have ended. A pause stops the doors, but not the things that are put on them.
    double restsAt, restsAtUnscaled;

    /// <summary>
    /// Draws the parts of a wagon one by one from now on, until something in it has long been at rest.
    /// </summary>
    /// <param name="part">An object in the wagon. Outside a wagon with a batcher, nothing happens.</param>
    /// <param name="seconds">How long the part will move.</param>
    public static void ReportChange(SceneObject part, float seconds = 0) =>
        part.GetInParents<WagonBatcher>()?.Rebuild(seconds + SettlingSeconds);

    protected override void OnStarted() => Rebuild(SettlingSeconds);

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
