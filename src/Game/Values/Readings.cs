using Engine;

namespace Game;

/// <summary>A variable of the run.</summary>
public sealed class GameStateInt : DynamicInt
{
    public required string key;
    public int fallbackValue;                   // while it has never been set

    protected override IEnumerable<IUpdatable> Sources => [GameState.ObserveVariable(key)];
    public override int GetInt(Date date) => GameState.GetInt(key, fallbackValue);
}

public sealed class BoostablePropertyDynamicFloat : DynamicFloat
{
    public required BoostableProperty property;
    public bool normalized;                     // 25 percent are 0.25

    protected override IEnumerable<IUpdatable> Sources => [property];
    public override float GetPercentage(Date date) => property.GetValue() * (normalized ? 0.01f : 1);
}

/// <summary>How often something happened in this run.</summary>
public sealed class OccurenceCount : DynamicInt
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];
    public override int GetInt(Date date) => occurenceReference.TryGetOccurence(out var occurence) ? occurence.occurenceCount : 0;
}

/// <summary>The day on which something happened last, in total days.</summary>
public sealed class OccurenceDate : DynamicInt
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];
    public override int GetInt(Date date) => occurenceReference.TryGetOccurence(out var occurence) ? occurence.date : 0;
}

/// <summary>Seconds of game time since something happened last.</summary>
public sealed class ScaledTimeSinceOccurence : DynamicFloat
{
    public required OccurrenceReference occurenceReference;

    public override void Setup(Action changed) => GameInitializerManaged.OnLateUpdate += changed;
    public override void Dispose(Action changed) => GameInitializerManaged.OnLateUpdate -= changed;

    public override float GetPercentage(Date date) =>
        occurenceReference.TryGetOccurence(out var occurence) ? occurence.SecondsSinceLastOccurence : float.MaxValue;
}

/// <summary>For how many seconds a condition has held without a break, since somebody began to watch.</summary>
public sealed class TimeSinceCondition : DynamicFloat
{
    public required Conditional condition;
    public bool timescaleIndependent;           // goes on while the game is paused

    double? start;

    double Now => timescaleIndependent ? Clock.UnscaledTime : Clock.Time;

    public override void Setup(Action changed)
    {
        condition.Setup(holds =>
        {
            start = holds ? Now : null;
            changed();
        });
        GameInitializerManaged.OnLateUpdate += changed;
    }

    public override void Dispose(Action changed)
    {
        GameInitializerManaged.OnLateUpdate -= changed;
        condition.Dispose();
        start = null;
    }

    public override float GetPercentage(Date date) => (float)(Now - start ?? 0);
}

/// <summary>The hour of the day, from 0 to 1.</summary>
public sealed class WorldTime : DynamicFloat
{
    public override void Setup(Action changed) => GameWorldTimeManager.onTimeChanged += changed;
    public override void Dispose(Action changed) => GameWorldTimeManager.onTimeChanged -= changed;
    public override float GetPercentage(Date date) => GameWorldTimeManager.CurrentTimeNormalized;
}

/// <summary>How far lamps are lit, from 0 to 1.</summary>
public sealed class NightFactor : DynamicFloat
{
    public override void Setup(Action changed) => ShaderManager.onNightFactorChanged += changed;
    public override void Dispose(Action changed) => ShaderManager.onNightFactorChanged -= changed;
    public override float GetPercentage(Date date) => ShaderManager.nightFactor;
}

/// <summary>How much snow lies on things, from 0 to 1.</summary>
public sealed class SnowFactor : DynamicFloat
{
    public override void Setup(Action changed) => ShaderManager.onSnowFactorChanged += changed;
    public override void Dispose(Action changed) => ShaderManager.onSnowFactorChanged -= changed;
    public override float GetPercentage(Date date) => ShaderManager.snowFactor;
}
