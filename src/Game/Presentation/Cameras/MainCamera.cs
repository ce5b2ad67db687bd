using System.Numerics;
using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>Marks the camera that shows the world of a scene. It waits until there is something to see, and can be asked what it sees.</summary>
public sealed class MainCamera : Component
{
    const SceneLoadingState enabledStates = SceneLoadingState.FadeIn | SceneLoadingState.SceneLoaded | SceneLoadingState.BeforeFadeOut | SceneLoadingState.FadeOut;

    /// <summary>Nothing between two scenes.</summary>
    public static Camera? camera { get; private set; }

    public static bool AreBoundsVisible(in Bounds bounds) => camera?.Frustum.Touches(bounds) == true;
    public static bool IsPointVisible(Vector3 point) => camera?.ToViewport(point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 };

    protected override void OnEnabled()
    {
        camera = Object.Get<Camera>()!;
        OnLocationLoadingStateChanged += Follow;
        Follow(LoadingState);
    }

    protected override void OnDisabled()
    {
        OnLocationLoadingStateChanged -= Follow;
        if (camera == Object.Get<Camera>()) camera = null;
    }

    void Follow(SceneLoadingState state) => Object.Get<Camera>()!.Enabled = (state & enabledStates) != 0;
}
