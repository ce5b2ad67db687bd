using Engine;

namespace Game;

/// <summary>
/// A component of a prop that takes its time to disappear, for example to be folded up. Whoever wants it gone starts
/// that, and whatever animates it says when it is done.
/// </summary>
public sealed class SceneObjectDisableBehaviour : Component, IContentComponent
{
    Action? onFinished;

    /// <summary>Raised when the prop is to disappear, when it is to stay after all, and when it is gone.</summary>
    public event Action? onStartDisable, onStopDisable, onFinishedDisable;

    /// <summary>Asks the prop to disappear.</summary>
    /// <param name="callback">Called when it has.</param>
    public void StartDisable(Action? callback = null)
    {
        onFinished = callback;
        onStartDisable.InvokeSafely(this);
    }

    /// <summary>Lets a prop stay that was asked to disappear.</summary>
    public void StopDisable() => onStopDisable.InvokeSafely(this);

    /// <summary>Says that the prop is gone.</summary>
    public void FinishDisable()
    {
        onFinished?.Invoke();
        onFinishedDisable.InvokeSafely(this);
    }
}
