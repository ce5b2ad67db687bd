using System.Collections;
using System.Numerics;
using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>Marks the camera that shows the world of a scene. It waits until there is something to see, and can be asked what it sees.</summary>
public sealed class MainCamera : Component
{
    /// <summary>Those in which a scene can be seen.</summary>
    public const SceneLoadingState enabledStates = SceneLoadingState.FadeIn | SceneLoadingState.SceneLoaded | SceneLoadingState.BeforeFadeOut | SceneLoadingState.FadeOut;

    const float _DEFAULT_MOTION_THRESHOLD = 0.01f;

    static Vector3 previousPosition, currentPosition;           // in the last two frames

    /// <summary>Unless it holds, the last picture stays.</summary>
    public Conditional cameraRenderingConditional = new();

    Camera myCamera = null!;
    bool isLoaded, isWanted;

    /// <summary>In every frame, when the camera has its place: first for those who ask what it sees, then for those who ask whether it moves.</summary>
    public static event Action? OnFrustumsUpdated, OnCameraUpdated;

    /// <summary>Nothing between two scenes.</summary>
    public static Camera? camera { get; private set; }

    public static bool IsSetup => camera is not null;
    public static SceneObject? transform => camera?.Object;

    /// <summary>Where a scene has one that moves the camera.</summary>
    public static CameraDirector? brain => transform?.Get<CameraDirector>();

    /// <summary>How many dots of the world there are for each pixel of the window, across and up.</summary>
    public static float ResolutionScale => SettingID.ResolutionScale.GetValue(1f);

    /// <param name="threshold">Metres a frame.</param>
    public static bool IsMoving(float threshold = _DEFAULT_MOTION_THRESHOLD) => Vector3.Distance(previousPosition, currentPosition) > threshold;

    public static bool AreBoundsVisible(in Bounds bounds) => camera?.Frustum.Intersects(bounds) == true;
    public static bool IsPointVisible(Vector3 point) => camera?.ToViewport(point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 };

    /// <summary>Whether it is in front of the camera, in the picture or beside it.</summary>
    public static bool IsPointVisibleZOnly(Vector3 point) => camera?.ToViewport(point).Z > 0;

    /// <summary>A scene that is still being loaded stays dark all the same.</summary>
    public void SetCameraEnabled(bool isOn)
    {
        isWanted = isOn;
        myCamera.Enabled = isLoaded && isWanted;
    }

    protected override void OnEnabled()
    {
        Log.Message($"[MainCamera] Enable Frame {Clock.Frame}");
        (camera, isWanted) = (myCamera = Object.Get<Camera>()!, true);
        previousPosition = currentPosition = Object.Position;   // coming from another scene is no movement
        OnLocationLoadingStateChanged += Follow;
        Frame.OnCamerasMoved += Announce;
        Follow(LoadingState);
        StartCoroutine(FollowCondition());
    }

    protected override void OnDisabled()
    {
        OnLocationLoadingStateChanged -= Follow;
        Frame.OnCamerasMoved -= Announce;
        cameraRenderingConditional.Dispose();
        if (camera == myCamera) camera = null;
    }

    IEnumerator FollowCondition()
    {
        yield return null;                      // until all that it asks about has started
        cameraRenderingConditional.Setup(SetCameraEnabled);
    }

    void Follow(SceneLoadingState state)
    {
        if (!isLoaded) Log.Message($"[MainCamera] Checking for loading state. Current: {state} in frame {Clock.Frame}");
        isLoaded = (state & enabledStates) != 0;
        SetCameraEnabled(isWanted);
    }

    void Announce()
    {
        if (camera != myCamera) return;
        myCamera.Frustum.Set(myCamera.ViewProjection);
        OnFrustumsUpdated.InvokeSafely(this);
        (previousPosition, currentPosition) = (currentPosition, Object.Position);
        OnCameraUpdated.InvokeSafely(this);
    }
}
