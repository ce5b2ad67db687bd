using System.ComponentModel.DataAnnotations;
using Framework;

namespace Game;

/// <summary>An effect that sets the time of day at once.</summary>
public sealed class SetWorldTimeImmediate : Effect
{
    /// <summary>The time of day, from 0 in the morning to 1 at night.</summary>
    [Range(0f, 1f)] public float to = 1;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => GameWorldTimeManager.SetTime(to);
}

/// <summary>An effect that lets the time of day run on to a later one.</summary>
public sealed class LocationPlayDayWeatherChanges : Effect
{
    /// <summary>The time of day, from 0 in the morning to 1 at night.</summary>
    [Range(0f, 1f)] public float to = 1;

    /// <summary>The pace: covering a share d of the day takes d * d / lerpSpeed seconds.</summary>
    public float lerpSpeed = 0.05f;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        GameWorldTimeManager.SetWorldTimeSmoothSpeedBased(to, lerpSpeed);
}
