using Engine;

namespace Framework;

/// <summary>
/// A component that keeps its UI element over a named point of the world. It waits until a
/// <see cref="WorldPositionProvider"/> of that name is enabled, and searches again when that one is gone.
/// </summary>
public sealed class WorldPositionFollowerUI : ViewportPositionFollowerBase, IContentComponent
{
    public string WorldPositionName = "";

    protected override void OnEnabled()
    {
        if (Object.GetInParents<Canvas>() is not null) base.OnEnabled();
        else Log.Warning($"[WorldPositionFollowerUI] No canvas Rect references on {Object.Name}");

        if (WorldPositionName == "" && PositionProvider is null)
            Log.Warning($"[WorldPositionFollowerUI] {Object.Name} has nothing to follow");
    }

    protected override void UpdateAfterCameraUpdate()
    {
        if (!HasValidProvider) PositionProvider = WorldPositionProvider.Find(WorldPositionName);
        SetPosition();
    }
}
