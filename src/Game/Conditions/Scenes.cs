using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>Is the scene loader in one of these states?</summary>
public class SceneStateCondition : Condition
{
    public SceneLoadingState loadingStates = DefaultSceneEnabledStates;

    public override void Setup(Action changed) => OnLocationLoadingStateChanged += changed.IgnoreArgument;
    public override void Dispose(Action changed) => OnLocationLoadingStateChanged -= changed.IgnoreArgument;

    protected override bool EvaluateNonNegated(Date date) => (LoadingState & loadingStates) != 0;
}

/// <summary>Is the player in this scene?</summary>
public sealed class SceneCondition : SceneStateCondition
{
    public required SceneName sceneName;

    protected override bool EvaluateNonNegated(Date date) => base.EvaluateNonNegated(date) && IsCurrentScene(sceneName.Address);
}

/// <summary>Does the view move faster than that?</summary>
public sealed class IsMainCameraMoving : Condition
{
    public float motionThreshold = 1;                   // metres a second
    public bool scaleWithUnscaledDeltaTime = true;      // otherwise metres a frame

    public override void Setup(Action changed) => Frame.OnCamerasMoved += changed;
    public override void Dispose(Action changed) => Frame.OnCamerasMoved -= changed;

    protected override bool EvaluateNonNegated(Date date) => MainCamera.IsMoving(scaleWithUnscaledDeltaTime ? motionThreshold * Clock.UnscaledDelta : motionThreshold);
}
