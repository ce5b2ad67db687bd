using Engine;
using static Framework.SceneLoader;

namespace Framework;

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
/// Base class of conditions that hold while one scene is the current one and the scene loader is in none but the
/// allowed loading states. By default these are the states in which the scene is active.
/// </summary>
public abstract class BaseSceneCondition : SceneStateCondition, IValidatable
{
    protected BaseSceneCondition() => loadingStates = DefaultSceneEnabledStates;

    /// <summary>Returns the address of the scene in which the condition holds.</summary>
    protected abstract string GetSceneName();

    protected override bool EvaluateNonNegated(Date date) =>
        (LoadingState & ~loadingStates) == 0 && IsCurrentScene(GetSceneName());

    void IValidatable.Validate()
    {
        if (loadingStates != SceneLoadingState.None) return;

        loadingStates = DefaultSceneEnabledStates;
        Log.Message("Set default SceneEnables");
    }
}

/// <summary>A condition that holds while the scene that it names is the current one.</summary>
public sealed class SceneCondition : BaseSceneCondition
{
    public required SceneName sceneName;

    protected override string GetSceneName() => sceneName.Address;
}

/// <summary>
/// A condition that holds while a scene object is somewhere inside another one that has a tag. The object's own tag does
/// not count. It reports no changes.
/// </summary>
public sealed class HasAnyParentWithTag : Condition
{
    public required string tag;

    public required SceneReference transform;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date)
    {
        var parent = World.Find(transform.Name)?.Parent;
        while (parent is not null && parent.Tag != tag) parent = parent.Parent;
        return parent is not null;
    }
}
