using Framework;

namespace Game;

/// <summary>
/// The progress of a challenge that has nothing to count. It is complete at once, or with a total never by itself.
/// </summary>
public sealed class EmptyChallengeProgress : IChallengeProgressProvider
{
    public int total;

    public void Setup(Action onUpdate, Action onComplete) { }
    public void Dispose() { }
    public int GetTotal() => total;
    public int GetProgress() => 0;
    public bool IsComplete() => total <= 0;
}

/// <summary>The progress of a challenge that a dialogue completes. It never completes by itself.</summary>
public sealed class FromDialog : IChallengeProgressProvider
{
    /// <summary>The dialogue that completes the challenge, for the reader of the content.</summary>
    public DialogSnippetBase? dialogSnippetBase;

    public void Setup(Action onUpdate, Action onComplete) { }
    public void Dispose() { }
    public int GetTotal() => 0;
    public int GetProgress() => 0;
    public bool IsComplete() => false;
}

/// <summary>Progress that is the value of a number variable of the run.</summary>
public sealed class GameStateIntProgress : ChallengeProgress
{
    public required NumberVariable valueName;

    public override void Setup(Action onUpdate, Action onComplete)
    {
        GameState.SubscribeAction(valueName.Key, OnVariableChanged);
        base.Setup(onUpdate, onComplete);
    }

    public override int GetProgress() => GameState.TryGetIntSave(valueName.Key, out int value) ? value : 0;

    protected override void DisposeInternal() => GameState.UnSubscribeAction(valueName.Key, OnVariableChanged);

    void OnVariableChanged()
    {
        ReportChange();
        if (IsComplete()) ReportCompletion();
    }
}

/// <summary>
/// Progress that counts how often a trigger mechanism starts. A stop or a reset of the mechanism sets it back to 0.
/// </summary>
public sealed class ChallengeProgressTriggerCondition : ChallengeProgress
{
    public required TriggerMechanism triggerMechanism;

    /// <summary>The name under which the run keeps the count. No two challenges may share one.</summary>
    [Unique] public required string id;

    bool isResuming;

    public override void Setup(Action onUpdate, Action onComplete)
    {
        // What the mechanism finds as it was when the run was saved has been counted.
        isResuming = ChallengeData.IsResuming || SaveInitialization.IsRestoringRun;
        triggerMechanism.Setup(CountStart, ResetCount, ResetCount);
        isResuming = false;
        base.Setup(onUpdate, onComplete);
    }

    public override int GetProgress() => GameState.TryGetIntSave(id, out int count) ? count : 0;

    protected override void DisposeInternal() => triggerMechanism.Dispose();

    void CountStart()
    {
        if (isResuming) return;

        SetCount(GetProgress() + 1);
        if (GetProgress() < total) return;

        ReportCompletion();
        Dispose();
    }

    void ResetCount() => SetCount(0);

    void SetCount(int count)
    {
        GameState.SetInt(id, count);
        ReportChange();
    }
}

/// <summary>Progress and total that are computed from the game's state, and rounded half to even.</summary>
public sealed class DynamicFloatProgress : IChallengeProgressProvider
{
    public DynamicFloat total = 1;
    public DynamicFloat progress = 0;

    /// <summary>How the progress must compare with the total when the goal is reached.</summary>
    public CompareType compareType = CompareType.GreaterEqual;

    SetupUpdatable<float>? watchedTotal, watchedProgress;       // null while not set up

    public void Setup(Action onUpdate, Action onComplete)
    {
        watchedTotal = total.Setup(null);
        watchedProgress = progress.Setup(_ => OnProgressChanged(onUpdate, onComplete));
    }

    public void Dispose()
    {
        watchedTotal?.Dispose();
        watchedProgress?.Dispose();
        watchedTotal = watchedProgress = null;
    }

    public int GetTotal() => Round(watchedTotal ?? total.currentValue);
    public int GetProgress() => Round(watchedProgress ?? progress.currentValue);
    public bool IsComplete() => Comparisons.Compare(GetProgress(), GetTotal(), compareType);

    static int Round(float value) => (int)MathF.Round(value);

    void OnProgressChanged(Action onUpdate, Action onComplete)
    {
        // The first call comes during the set-up, and reports no change.
        if (watchedProgress is null) return;

        onUpdate();
        if (IsComplete()) onComplete();
    }
}
