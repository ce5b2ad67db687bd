using System.Collections;
using System.Numerics;
using Engine;
using static Framework.SceneLoader;

namespace Framework;

/// <summary>
/// Marks the camera on its object as the scene's main camera. Keeps the camera disabled while the scene is loading, and
/// answers queries about visibility and camera motion.
/// </summary>
public sealed class MainCamera : Component
{
    /// <summary>The scene loading states in which the player can see the scene, so the main camera renders.</summary>
    public const SceneLoadingState enabledStates =
        SceneLoadingState.FadeIn
        | SceneLoadingState.SceneLoaded
        | SceneLoadingState.BeforeFadeOut
        | SceneLoadingState.FadeOut;

    const float _DEFAULT_MOTION_THRESHOLD = 0.01f;

    static Vector3 previousPosition, currentPosition;           // of the camera in the last two frames

    /// <summary>The condition under which the main camera renders. While it is false, the last image stays.</summary>
    public Conditional cameraRenderingConditional = new();

    Camera myCamera = null!;
    bool isSceneVisible;
    bool isRenderingRequested;

    /// <summary>Raised in every frame once the main camera has moved and its frustum is up to date.</summary>
    public static event Action? OnFrustumsUpdated;

    /// <summary>Raised in every frame once the main camera's frustum and motion are both up to date.</summary>
    public static event Action? OnCameraUpdated;

    /// <summary>The current scene's main camera, or null between two scenes.</summary>
    public static Camera? camera { get; private set; }

    public static bool IsSetup => camera is not null;

    /// <summary>The scene object of the main camera, or null between two scenes.</summary>
    public static SceneObject? transform => camera?.Object;

    /// <summary>The director that moves the main camera, or null if the scene has none.</summary>
    public static CameraDirector? brain => transform?.Get<CameraDirector>();

    /// <summary>The player's render scale: the resolution of the 3D world relative to the window's, per axis.</summary>
    public static float ResolutionScale => SettingID.ResolutionScale.GetValue(1f);

    /// <summary>Returns whether the player can see the 3D scene during a given phase of a scene change.</summary>
    public static bool IsSceneVisibleIn(SceneLoadingState state) => (state & enabledStates) != 0;

    /// <summary>Returns whether the main camera moved more than a threshold in metres in the last frame.</summary>
    public static bool IsMoving(float threshold = _DEFAULT_MOTION_THRESHOLD) =>
        Vector3.Distance(previousPosition, currentPosition) > threshold;

    /// <summary>Returns whether a world-space bounding box may intersect the main camera's frustum.</summary>
    public static bool AreBoundsVisible(in Bounds bounds) => camera?.Frustum.Intersects(bounds) == true;

    /// <summary>Returns whether a world position is in front of the main camera and inside its viewport.</summary>
    public static bool IsPointVisible(Vector3 point) =>
        camera?.ToViewport(point) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 };

    /// <summary>Returns whether a world position is in front of the main camera, inside its viewport or not.</summary>
    public static bool IsPointVisibleZOnly(Vector3 point) => camera?.ToViewport(point).Z > 0;

    /// <summary>Turns the main camera's rendering on or off. It stays off anyway while the scene is loading.</summary>
    public void SetCameraEnabled(bool isEnabled)
    {
        isRenderingRequested = isEnabled;
        myCamera.Enabled = isSceneVisible && isRenderingRequested;
    }

    protected override void OnEnabled()
    {
        Log.Message($"[MainCamera] Enable Frame {Clock.Frame}");
        myCamera = Object.Get<Camera>()!;
        camera = myCamera;
        isRenderingRequested = true;

        // The jump from the previous scene's camera does not count as motion.
        previousPosition = Object.Position;
        currentPosition = Object.Position;

        OnLocationLoadingStateChanged += ApplyLoadingState;
        Frame.OnCamerasMoved += UpdateFrustumAndMotion;
        ApplyLoadingState(LoadingState);
        StartCoroutine(WatchRenderingCondition());
    }

    protected override void OnDisabled()
    {
        OnLocationLoadingStateChanged -= ApplyLoadingState;
        Frame.OnCamerasMoved -= UpdateFrustumAndMotion;
        cameraRenderingConditional.Dispose();
        if (camera == myCamera) camera = null;
    }

    IEnumerator WatchRenderingCondition()
    {
        yield return null;                      // until everything that the condition reads has started
        cameraRenderingConditional.Setup(SetCameraEnabled);
    }

    void ApplyLoadingState(SceneLoadingState state)
    {
        if (!isSceneVisible)
            Log.Message($"[MainCamera] Checking for loading state. Current: {state} in frame {Clock.Frame}");

        isSceneVisible = IsSceneVisibleIn(state);
        SetCameraEnabled(isRenderingRequested);
    }

    void UpdateFrustumAndMotion()
    {
        if (camera != myCamera) return;

        myCamera.Frustum.Set(myCamera.ViewProjection);
        OnFrustumsUpdated.InvokeSafely(this);

        previousPosition = currentPosition;
        currentPosition = Object.Position;
        OnCameraUpdated.InvokeSafely(this);
    }
}
