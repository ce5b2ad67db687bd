using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Makes a camera rig frame its group within the part of the screen that the UI leaves free: the rectangle between two
/// <see cref="ScreenPositionReporter"/>s.
/// </summary>
/// <param name="leftTarget">The name of the reporter at the rectangle's bottom left corner.</param>
/// <param name="rightTarget">The name of the reporter at its top right corner.</param>
public sealed class CameraFramingAdjuster(CameraRig framingCamera, string leftTarget, string rightTarget) : Component
{
    /// <summary>Whether the group must fit into the rectangle on this axis, or only into the screen.</summary>
    public bool containX = true, containY = true;

    /// <summary>How far above the rectangle's centre the group's centre is shown, in viewport heights.</summary>
    public float verticalOffset = 0.065f;

    /// <summary>Fits the framing to where the reporters are now. Does nothing while one of them is missing.</summary>
    public void DoUpdate()
    {
        var reporters = ScreenPositionReporter.activeReporters;
        if (!reporters.TryGetValue(leftTarget, out var left) || !reporters.TryGetValue(rightTarget, out var right))
            return;

        var min = left.GetViewportPositionPosition();
        var max = right.GetViewportPositionPosition();
        var size = new Vector2(containX ? max.X - min.X : 1, containY ? max.Y - min.Y : 1);
        if (size.X <= 0 || size.Y <= 0) return;         // the UI has not been laid out yet

        framingCamera.GroupViewportSize = MathF.Min(size.X, size.Y);
        framingCamera.GroupViewportStretch = size / framingCamera.GroupViewportSize;
        framingCamera.GroupViewportPosition = (min + max) / 2 + new Vector2(0, verticalOffset);
    }

    protected override void OnLateUpdate() => DoUpdate();
}
