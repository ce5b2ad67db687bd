using Engine;

namespace Game;

/// <summary>Animates a camera rig's field of view, or the size at which it frames a group, on request.</summary>
public sealed class CameraZoomer : Component, IContentComponent
{
    /// <summary>The rig that is zoomed.</summary>
    public required CameraRig Rig;

    /// <summary>The speed of the animation, in degrees or viewport fractions a second.</summary>
    public float zoomSpeed = 30;

    /// <summary>The fraction of the way by the time, both from 0 to 1. Its default slows down at the end.</summary>
    public Curve ease = new([0, 0, 2, 2], [1, 1, 0, 0]);

    /// <summary>Whether the zoom changes how much of the viewport the rig's group fills, instead of its lens.</summary>
    public bool isGoup;

    Tween? _tween;
    float _startFOV;

    float Value
    {
        get => isGoup ? Rig.GroupViewportSize : Rig.FieldOfView;
        set
        {
            if (isGoup) Rig.GroupViewportSize = value;
            else Rig.FieldOfView = value;
        }
    }

    /// <summary>Starts a zoom from the present value to a target, and returns its tween.</summary>
    public Tween Zoom(float target)
    {
        float start = Value;
        float seconds = MathF.Abs(target - start) / zoomSpeed;
        return Tween.Run(this, seconds, progress => Value = float.Lerp(start, target, progress), ease.Evaluate);
    }

    /// <summary>Stops the zoom that this method started last where it is, and zooms from there to a target.</summary>
    public void ZoomTo(float target)
    {
        _tween?.Stop();
        _tween = Zoom(target);
    }

    /// <summary>Zooms back to the value that the rig had when the component started.</summary>
    public void ZoomToStart() => ZoomTo(_startFOV);

    protected override void OnStarted() => _startFOV = Value;
}
