using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that offers its object's camera rig under a name, as a fixed view for story scenes. Scripts switch to
/// it by that name, and hand the view back to the player's drag camera afterwards.
/// </summary>
public sealed partial class CutsceneCamera : Component
{
    const int CUTSCENE_CAMERA_PRIORITY = 500;

    static readonly List<CutsceneCamera> cutsceneCameras = [];      // the enabled ones, the most recent first

    /// <summary>The name by which scripts address the camera. Of several with one name, the newest answers.</summary>
    public required string cameraName;

    /// <summary>Whether the view cuts to this camera whenever the camera is enabled.</summary>
    public bool setWhenEnabled;

    /// <summary>An optional drag camera that goes live in place of this camera's own rig.</summary>
    public DragableCamera? dragableReference;

    /// <summary>Raised before the view switches to the camera of a name, or back to the player.</summary>
    public static event Action? OnSwitching;

    /// <summary>The cutscene camera that the player sees through, or null if there is none.</summary>
    public static CutsceneCamera? currentCamera { get; private set; }

    /// <summary>Whether cutscene cameras hold the view, so that drag cameras add no blend of their own.</summary>
    public static bool IsActive { get; private set; }

    /// <summary>The names of the cutscene cameras that the scene has at present.</summary>
    public static IEnumerable<string> Names => cutsceneCameras.Select(static camera => camera.cameraName);

    CameraRig? Rig => Object.Get<CameraRig>();

    /// <summary>
    /// Switches to the camera of a name. An empty or unknown name hands the view back to the player. The dialogue box
    /// hides until the next line, unless it waits for the player.
    /// </summary>
    /// <param name="time">The duration of the blend, in seconds.</param>
    public static void SetCamera(string name, CameraBlendStyle style, float time)
    {
        OnSwitching.InvokeSafely(nameof(CutsceneCamera));
        if (Find(name) is { } camera) camera.SetThisCameraActive(style, time);
        else DeactivateCutsceneSystem(style, time);
    }

    /// <summary>Hands the view back to the player's drag camera, with a blend of the given seconds.</summary>
    public static void DeactivateCutsceneSystem(CameraBlendStyle style, float time)
    {
        MainCamera.brain?.SetBlend(style, time);
        if (currentCamera is { } live)
        {
            Log.Message($"Deactivating camera {live.cameraName}.");
            live.Deactivate();
        }

        IsActive = false;
    }

    /// <summary>Returns the position of the live cutscene camera, else of the live drag camera, else null.</summary>
    public static Vector3? GetCurrentCameraPosition() =>
        (currentCamera?.Object ?? DragableCamera.Instance?.Object)?.Position;

    /// <summary>Makes this camera the live one, with a blend of the given seconds.</summary>
    public void SetThisCameraActive(CameraBlendStyle style, float time)
    {
        Log.Message($"Setting camera {cameraName} live.");
        IsActive = true;
        MainCamera.brain?.SetBlend(style, time);

        var previous = currentCamera;
        previous?.ResetPriority();
        currentCamera = this;
        if (dragableReference is null)
        {
            Rig?.Priority = CUTSCENE_CAMERA_PRIORITY;
            return;
        }

        dragableReference.SetAsCutsceneCamera();
        if (previous is not null) dragableReference.SetTargetPositionInstant(previous.Object.Position, time);
    }

    public void Deactivate()
    {
        ResetPriority();
        if (currentCamera == this) currentCamera = null;
    }

    protected override void OnEnabled()
    {
        ResetPriority();
        if (cameraName == "")
        {
            Log.Warning("Please assign a name to CutsceneCamera.");
            return;
        }

        cutsceneCameras.Insert(0, this);
        if (setWhenEnabled) SetThisCameraActive(CameraBlendStyle.Cut, time: 0);
    }

    protected override void OnDisabled()
    {
        Deactivate();
        cutsceneCameras.Remove(this);

        // A scene that ends during a cutscene must not take the blends from the next scene's drag cameras.
        if (cutsceneCameras.Count == 0) IsActive = false;
    }

    static CutsceneCamera? Find(string name) => cutsceneCameras.Find(camera => camera.cameraName == name);

    void ResetPriority()
    {
        if (dragableReference is null) Rig?.Priority = 0;
        else dragableReference.ToGameplayCamera();
    }
}
