using Engine;

namespace Game;

/// <summary>
/// Draws the items below its object as one mesh while they rest, because a furnished wagon would cost too many draw
/// calls. <see cref="SlotDisplay"/> reports whatever moves, comes or goes.
/// </summary>
sealed class ItemBatcher : Component
{
    const float SettlingSeconds = SlotDisplay.SettlingSeconds + 0.5f;

    StaticBatch? batch;
    int changeCount;

    /// <summary>Lets the items be drawn one by one until they have come to rest again.</summary>
    public async void OnItemChanged()
    {
        changeCount++;
        int change = changeCount;
        batch?.Dissolve();
        batch = null;
        if (!Window.IsOpen) return;

        await new RealSeconds(SettlingSeconds);
        if (change != changeCount || IsDestroyed) return;

        var combined = await StaticBatch.CombineInBackground(Object);
        if (change == changeCount) batch = combined;
        else combined?.Dissolve();
        MainCamera.camera?.InvalidateStaticCache();
    }
}
