using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Describes how the view blends when another <see cref="DragableCamera"/> becomes the live one.</summary>
public sealed class GameplayCameraTransition
{
    public CameraBlendStyle transitionBlendStyle = CameraBlendStyle.EaseOut;

    /// <summary>The duration of the blend in seconds. A cut takes no time, whatever this says.</summary>
    public float transitionDuration = 1;

    /// <summary>Whether the new drag camera is first placed where the previous one was.</summary>
    public bool transitionHere;

    /// <summary>Applies the transition to a drag camera that has just become the live one.</summary>
    /// <param name="handOverPosition">The world position of the drag camera that was live before.</param>
    public void Set(DragableCamera camera, Vector3 handOverPosition)
    {
        MainCamera.brain?.SetBlend(transitionBlendStyle, transitionDuration);
        if (!transitionHere) return;

        float blendSeconds = transitionBlendStyle is CameraBlendStyle.Cut ? 0 : transitionDuration;
        camera.SetTargetPositionInstant(handOverPosition, inactiveFor: blendSeconds);
    }
}
