using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The drag cameras of a shop day: the one that the player pans and zooms, and a fixed one that leaves room for the
/// day's sums beside the wagon.
/// </summary>
public sealed class ShopCameras : SceneObject
{
    public const string ShopCameraName = "Shop", SumsCameraName = "Sums";

    readonly CameraShot shot;
    readonly ShopCameraTemplate template;
    readonly Camera camera;
    readonly DragableCamera shopCamera, sumsCamera;
    readonly SpeakerCamera speakerCamera;

    /// <param name="camera">The camera that shows what the drag cameras see. It must stand in the shot.</param>
    /// <param name="wagon">The world position of the wagon.</param>
    public ShopCameras(Camera camera, CameraShot shot, Vector3 wagon, ShopCameraTemplate template) : base("cameras")
    {
        this.camera = camera;
        this.shot = shot;
        this.template = template;

        shopCamera = AddPannedCamera(ShopCameraName, shot, template);
        shopCamera.Object.Add(new ZoomInOut
        {
            zoomFOV = template.zoomFOV,
            zoomInCondition = template.zoomInCondition.CopyForHolder(),
        });
        sumsCamera = AddSumsCamera(wagon);
        speakerCamera = AddSpeakerCamera();
    }

    /// <summary>The cameras of the running shop day, or null in any other scene.</summary>
    public static ShopCameras? Current => DragableCamera.Instance?.Object.Parent as ShopCameras;

    /// <summary>Glides to the view in which the wagon stands to the left of the day's sums, and stays there.</summary>
    public void ShowSums()
    {
        DragableCamera.SetTempTransitionParameters(template.sumsTransition);
        sumsCamera.CurrentPriority = shopCamera.CurrentPriority + 1;
    }

    /// <summary>
    /// Glides to a view in which somebody stands clear of the dialogue, until the running dialogue is over.
    /// </summary>
    /// <param name="feet">Where the speaker stands, in world space.</param>
    public void ShowSpeaker(Vector3 feet)
    {
        var local = Quaternion.Conjugate(shot.Rotation).Rotate(feet - shot.From);
        var halfViewSize = camera.GetHalfViewSize(template.speakerFOV);
        var fromCentre = (template.speakerPosition * 2 - Vector2.One) * halfViewSize * local.Z;

        var (low, high) = shopCamera.GetReach(halfViewSize * shot.Distance);
        var offset = Vector2.Clamp(local.AsVector2() - fromCentre, low, high);
        speakerCamera.Object.LocalPosition = GetPositionAt(offset);
        speakerCamera.Enabled = true;
    }

    /// <summary>Adds a view of the place that story scenes can switch to by the shot's name.</summary>
    /// <param name="panning">How far and how fast the player can pan the view, or null if it is fixed.</param>
    public void AddCutsceneCamera(CameraShot view, ShopCameraTemplate? panning = null)
    {
        var dragCamera = panning is null ? null : AddPannedCamera(view.Name, view, panning, priority: -1);
        var rig = dragCamera?.Object ?? AddRig(view.Name, view, view.From);
        rig.Add(new CutsceneCamera { cameraName = view.Name, dragableReference = dragCamera });
        ComponentSet.AddTo(rig, view.Name);
    }

    /// <summary>
    /// Returns the outermost views of a shop day for the window's present size, the opening view first. Whatever the
    /// player can see lies between them.
    /// </summary>
    public Viewpoint[] GetOutermostViews() =>
        [.. GetPanViews(), GetShotView() with { Position = sumsCamera.Object.LocalPosition }];

    /// <summary>Returns the opening view, and then the views at the four limits of panning.</summary>
    IEnumerable<Viewpoint> GetPanViews()
    {
        var view = GetShotView();
        var (low, high) = shopCamera.GetReach(view.HalfViewSize * shot.Distance);
        Vector2[] offsets = [Vector2.Clamp(Vector2.Zero, low, high), low, new(high.X, low.Y), new(low.X, high.Y), high];
        return offsets.Select(offset => view with { Position = GetPositionAt(offset) });
    }

    Viewpoint GetShotView() =>
        new(shot.From, shot.Rotation, camera.GetHalfViewSize(shot.FieldOfView), camera.PixelSize);

    Vector3 GetPositionAt(Vector2 offset) => shot.From + shot.Rotation.Rotate(new(offset, 0));

    DragableCamera AddPannedCamera(string name, CameraShot view, ShopCameraTemplate panning, int priority = 1)
    {
        var dragCamera = new DragableCamera
        {
            priority = priority,
            minPosition = panning.minPosition,
            maxPosition = panning.maxPosition,
            borderDepth = view.Distance - camera.Near,
            movementSpeed = panning.movementSpeed,
            ignoreTimeScale = true,
            lockedConditional = panning.lockedConditional.CopyForHolder(),
        };

        var rig = AddRig(name, view, view.From, panning.damping, dragCamera);
        rig.Add(new DragableCameraControllerMouseKeyboard
        {
            sensitivity = panning.dragSensitivity,
            keyboardSensitvity = panning.keyboardSensitivity,
            cornerSensitivity = panning.cornerSensitivity,
        });
        rig.Add(new DragableCameraControllerTouch { sensitivity = panning.dragSensitivity });
        rig.Add(new DragableCameraControllerJoystick { sensitivity = panning.stickSensitivity });
        return dragCamera;
    }

    DragableCamera AddSumsCamera(Vector3 wagon)
    {
        var local = Quaternion.Conjugate(shot.Rotation).Rotate(wagon - shot.From);
        float frameWidth = 2 * local.Z * MathF.Tan(shot.FieldOfView * MathF.PI / 360) * Diorama.ShotAspect;
        var position = GetPositionAt(new(local.X + (0.5f - template.wagonBesideSums) * frameWidth, 0));

        var dragCamera = new DragableCamera { priority = -1 };
        AddRig(SumsCameraName, shot, position, template.damping, dragCamera);
        return dragCamera;
    }

    SpeakerCamera AddSpeakerCamera()
    {
        var rig = new CameraRig { FieldOfView = template.speakerFOV, FocusDistance = shot.Distance };
        var speaker = new SpeakerCamera(rig, template.speakerTransition);
        Add(new SceneObject("Speaker") { LocalRotation = shot.Rotation, Components = [rig, speaker] });
        return speaker;
    }

    SceneObject AddRig(
        string name, CameraShot view, Vector3 position, float damping = 0, DragableCamera? dragCamera = null)
    {
        var rig = new SceneObject(name)
        {
            LocalPosition = position,
            LocalRotation = view.Rotation,
            Components =
            [
                new CameraRig { FieldOfView = view.FieldOfView, FocusDistance = view.Distance, Damping = damping },
            ],
        };
        if (dragCamera is not null) rig.Add(dragCamera);
        return Add(rig);
    }
}
