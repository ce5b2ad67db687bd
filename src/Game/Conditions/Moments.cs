using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>Holds by chance. By default it is drawn once a day, alike in every playing of a run.</summary>
public sealed class RandomCondition : Condition
{
    [Range(0.0, 1.0)] public float probability = 0.5f;
    public SeedProvider seedSource = SeedProvider.Day;
    public int seed;                            // tells several chances of one asset apart

    int OwnSeed => unchecked(seed + ((Owner as Asset)?.name.ToHash() ?? 0));

    protected override IEnumerable<IUpdatable> Sources => [Date.Today];
    protected override bool EvaluateNonNegated(Date date) => SeedProviderUtility.GetRandom(unchecked(seedSource.GetSeed(date) + OwnSeed), 0, 1) < probability;
}

/// <summary>Holds some seconds after somebody began to watch it.</summary>
public sealed class TrueAfter : Condition
{
    public float duration;
    public bool timescaleIndependent;           // goes on while the game is paused

    double end;
    bool isOver;
    Action? report;

    double Now => timescaleIndependent ? Clock.UnscaledTime : Clock.Time;

    protected override bool EvaluateNonNegated(Date date) => isOver;

    public override void Setup(Action changed)
    {
        (end, isOver, report) = (Now + duration, false, changed);
        GameInitializerManaged.OnUpdate += Watch;
    }

    public override void Dispose(Action changed)
    {
        isOver = false;
        GameInitializerManaged.OnUpdate -= Watch;
    }

    void Watch()
    {
        if (Now < end) return;
        isOver = true;
        GameInitializerManaged.OnUpdate -= Watch;
        report!();
    }
}

/// <summary>Holds as soon as another condition has come true while somebody watched, whatever becomes of that one.</summary>
public sealed class ConditionTrueSinceSetup : Condition
{
    public required Condition condition;

    bool hasOccured;
    Action? watch;

    protected override bool EvaluateNonNegated(Date date) => hasOccured;

    public override void Setup(Action changed)
    {
        hasOccured = false;
        watch = () =>
        {
            if (hasOccured || !condition.Evaluate()) return;
            hasOccured = true;
            changed();
        };
        condition.Setup(watch);
    }

    public override void Dispose(Action changed)
    {
        condition.Dispose(watch!);
        hasOccured = false;
    }
}
