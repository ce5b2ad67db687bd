using Framework;

namespace Game;

/// <summary>
/// A dynamic number that gives content files the in-game time of day, from 0 in the morning to 1 at night.
/// </summary>
public sealed class WorldTime : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => GameWorldTimeManager.onTimeChanged += changed,
            static changed => GameWorldTimeManager.onTimeChanged -= changed),
    ];

    protected override float Calculate(Date date) => GameWorldTimeManager.CurrentTimeNormalized;
}

/// <summary>
/// A dynamic number that tells content files how dark it is, from 0 in daylight to 1 when all lamps are fully lit.
/// </summary>
public sealed class NightFactor : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => ShaderManager.onNightFactorChanged += changed,
            static changed => ShaderManager.onNightFactorChanged -= changed),
    ];

    protected override float Calculate(Date date) => ShaderManager.nightFactor;
}

/// <summary>A dynamic number that is the amount of snow lying in the world, from 0 to 1.</summary>
public sealed class SnowFactor : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => ShaderManager.onSnowFactorChanged += changed,
            static changed => ShaderManager.onSnowFactorChanged -= changed),
    ];

    protected override float Calculate(Date date) => ShaderManager.snowFactor;
}
