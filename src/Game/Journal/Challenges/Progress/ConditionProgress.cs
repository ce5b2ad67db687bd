using Engine;
using Framework;

namespace Game;

/// <summary>The progress of a challenge that is complete when a condition comes true.</summary>
public sealed class CompletionCondition : IChallengeProgressProvider
{
    public Conditional conditional = new();

    public void Setup(Action onUpdate, Action onComplete) => conditional.Setup(holds =>
    {
        if (!holds) return;

        onUpdate();
        onComplete();
    });

    public void Dispose() => conditional.Dispose();
    public int GetTotal() => 0;
    public int GetProgress() => 0;
    public bool IsComplete() => conditional.Evaluate();
}

/// <summary>Progress that counts how many of several conditions hold at the moment.</summary>
public sealed class ConditionsProgress : ChallengeProgress, IValidatable
{
    public Conditional[] conditionals = [];

    public override void Setup(Action onUpdate, Action onComplete)
    {
        foreach (var conditional in conditionals) conditional.Setup(OnConditionChanged);
        base.Setup(onUpdate, onComplete);
    }

    public override int GetProgress() => conditionals.Count(static conditional => conditional.Evaluate());

    void IValidatable.Validate()
    {
        if (total > conditionals.Length)
            throw new ContentError($"{total} is more than there are conditionals", $".{nameof(total)}");
    }

    protected override void DisposeInternal()
    {
        foreach (var conditional in conditionals) conditional.Dispose();
    }

    void OnConditionChanged(bool holds)
    {
        if (!holds) return;

        ReportChange();
        if (GetProgress() < total) return;

        ReportCompletion();
        Dispose();
    }
}

/// <summary>Progress that another provider counts while a condition holds. Otherwise it is 0.</summary>
public sealed class ConditionalChallengeProgressProvider : IChallengeProgressProvider
{
    public Conditional condition = new();
    public required IChallengeProgressProvider challengeProgressProvider;

    Action? onUpdate, onComplete;       // null while not set up

    public void Setup(Action onUpdate, Action onComplete)
    {
        this.onUpdate = onUpdate;
        this.onComplete = onComplete;
        condition.Setup(OnConditionChanged);
    }

    public void Dispose()
    {
        onUpdate = onComplete = null;
        challengeProgressProvider.Dispose();
        condition.Dispose();
    }

    public int GetTotal() => challengeProgressProvider.GetTotal();
    public int GetProgress() => condition.Evaluate() ? challengeProgressProvider.GetProgress() : 0;
    public bool IsComplete() => GetProgress() >= GetTotal();

    void OnConditionChanged(bool holds)
    {
        if (onUpdate is null || onComplete is null) return;

        if (holds) challengeProgressProvider.Setup(onUpdate, onComplete);

        // The set-up may have completed the challenge, and gone on subscribing after it was disposed.
        if (!holds || onUpdate is null) challengeProgressProvider.Dispose();
        onUpdate?.Invoke();
    }
}
