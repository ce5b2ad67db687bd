using Framework;

namespace Game;

/// <summary>A condition that holds while a challenge is in a given state.</summary>
public sealed class ChallengeCondition : Condition
{
    public required Challenge challenge;
    public Challenge.State state;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => challenge.onStateUpdated += changed,
            changed => challenge.onStateUpdated -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => challenge.IsState(state);
}

/// <summary>A condition that compares the progress of a challenge with a fixed number.</summary>
public sealed class ChallengeProgressCondition : Condition
{
    public required Challenge challenge;
    public CompareType coomparison;

    /// <summary>Whether the progress is taken as a fraction of the total.</summary>
    public bool isNormalized = true;

    /// <summary>Whether that fraction is limited to 1.</summary>
    public bool isClamped = true;

    public float progress;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => challenge.onValueUpdated += changed,
            changed => challenge.onValueUpdated -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date)
    {
        float current = isNormalized ? challenge.GetProgressNormalized(isClamped) : challenge.GetProgressAbsolute();
        return Comparisons.Compare(coomparison, current, progress);
    }
}
