using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>A condition that holds while the scene loader is in one of a set of loading states.</summary>
public class SceneStateCondition : Condition
{
    public SceneLoadingState loadingStates;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => OnLocationLoadingStateChanged += changed.IgnoreArgument,
            static changed => OnLocationLoadingStateChanged -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date) => (LoadingState & loadingStates) != 0;
}

/// <summary>
/// A condition that holds while a given scene is the current one and the scene loader is in none but the allowed
/// loading states. By default these are the states in which the scene is active.
/// </summary>
public sealed class SceneCondition : SceneStateCondition, IValidatable
{
    public required SceneName sceneName;

    public SceneCondition() => loadingStates = DefaultSceneEnabledStates;

    protected override bool EvaluateNonNegated(Date date) =>
        (LoadingState & ~loadingStates) == 0 && IsCurrentScene(sceneName.Address);

    void IValidatable.Validate()
    {
        if (loadingStates != SceneLoadingState.None) return;

        loadingStates = DefaultSceneEnabledStates;
        Log.Message("Set default SceneEnables");
    }
}
