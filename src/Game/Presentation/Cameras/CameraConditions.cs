using Engine;
using Framework;

namespace Game;

/// <summary>A condition that holds while the main camera moves faster than a threshold.</summary>
public sealed class IsMainCameraMoving : Condition
{
    public float motionThreshold = 1;

    /// <summary>
    /// Whether the speed above which the main camera counts as moving is given in metres a second instead of metres a
    /// frame.
    /// </summary>
    public bool scaleWithUnscaledDeltaTime = true;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => Frame.OnCamerasMoved += changed,
            static changed => Frame.OnCamerasMoved -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        MainCamera.IsMoving(scaleWithUnscaledDeltaTime ? motionThreshold * Clock.UnscaledDelta : motionThreshold);
}
