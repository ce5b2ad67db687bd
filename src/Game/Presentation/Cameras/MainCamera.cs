using System.Numerics;
using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>Marks the camera that shows the world of a scene. It waits until there is something to see, and can be asked what it sees.</summary>
public sealed class MainCamera : Component
{
    const float _DEFAULT_MOTION_THRESHOLD = 0.01f;
    const SceneLoadingState enabledStates = SceneLoadingState.FadeIn | SceneLoadingState.SceneLoaded | SceneLoadingState.BeforeFadeOut | SceneLoadingState.FadeOut;

    static Vector3 previousPosition, currentPosition;           // in the last two frames

    /// <summary>Nothing between two scenes.</summary>
    public static Camera? camera { get; private set; }

    /// <param name="threshold">Metres a frame.</param>
    public static bool IsMoving(float threshold = _DEFAULT_MOTION_THRESHOLD) => Vector3.Distance(previousPosition, currentPosition) > threshold;

    public static bool AreBoundsVisible(in Bounds bounds) => camera?.Frustum.Touches(bounds) == true;
    public static bool IsPointVisible(Vector3 point) => camera?.ToViewport(point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 };

    /// <summary>Whether it is in front of the camera, in the picture or beside it.</summary>
    public static bool IsPointVisibleZOnly(Vector3 point) => camera?.ToViewport(point).Z > 0;

    /// <summary>The paint of the world at a place in the picture, whatever lies over it.</summary>
    public static Colour GetColorAt(Vector2 place) => camera?.ColourAt(place) ?? Colour.Black;

    protected override void OnEnabled()
    {
        camera = Object.Get<Camera>()!;
        OnLocationLoadingStateChanged += Follow;
        Frame.OnCamerasMoved += Remember;
        Follow(LoadingState);
    }

    protected override void OnDisabled()
    {
        OnLocationLoadingStateChanged -= Follow;
        Frame.OnCamerasMoved -= Remember;
        if (camera == Object.Get<Camera>()) camera = null;
    }

    void Remember() => (previousPosition, currentPosition) = (currentPosition, Object.Position);

    void Follow(SceneLoadingState state) => Object.Get<Camera>()!.Enabled = (state & enabledStates) != 0;
}
