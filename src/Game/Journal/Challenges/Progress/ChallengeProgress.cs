using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the progress providers that compare a count with a total written in content.</summary>
public abstract class ChallengeProgress : IChallengeProgressProvider
{
    [RequiredInContent] public int total;

    /// <summary>How the count must compare with the total when the goal is reached.</summary>
    public CompareType compareType = CompareType.GreaterEqual;

    Action? onValueChanged, onCompleted;

    public virtual void Setup(Action onUpdate, Action onComplete)
    {
        onValueChanged += onUpdate;
        onCompleted += onComplete;
    }

    public void Dispose()
    {
        onValueChanged = onCompleted = null;
        DisposeInternal();
    }

    public virtual int GetTotal() => total;
    public abstract int GetProgress();
    public virtual bool IsComplete() => Comparisons.Compare(GetProgress(), GetTotal(), compareType);

    /// <summary>Unsubscribes from whatever the kind counts. Called also if it never subscribed.</summary>
    protected virtual void DisposeInternal() { }

    protected void ReportChange() => onValueChanged?.Invoke();
    protected void ReportCompletion() => onCompleted?.Invoke();
}
