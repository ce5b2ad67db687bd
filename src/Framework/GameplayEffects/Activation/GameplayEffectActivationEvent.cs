namespace Framework;

/// <summary>Whether a timed gameplay effect has begun to run, or has stopped and may have to rest.</summary>
public enum ActivationState : byte { Activated, Stopped }

/// <summary>
/// The announcement that a gameplay effect runs, or rests, for a number of seconds of the <see cref="DayClock"/> from
/// now on.
/// </summary>
/// <param name="nameHash">The <see cref="GameplayEffect.EffectHash"/> of the gameplay effect.</param>
/// <param name="timeStamp">The time of the <see cref="DayClock"/> at which the event was announced.</param>
/// <param name="duration">The seconds for which the announced state lasts.</param>
public readonly record struct GameplayEffectActivationEvent(
    int nameHash, double timeStamp, float duration, ActivationState activationState)
{
    /// <summary>Returns the announcement that a gameplay effect runs from now on.</summary>
    public static GameplayEffectActivationEvent ActivationEvent(int hash, float duration) =>
        new(hash, DayClock.Time, duration, ActivationState.Activated);

    /// <summary>Returns the announcement that a gameplay effect has stopped, and rests from now on.</summary>
    public static GameplayEffectActivationEvent StoppedEvent(int hash, float duration) =>
        new(hash, DayClock.Time, duration, ActivationState.Stopped);

    public float GetElapsedTime() => (float)(DayClock.Time - timeStamp);
    public float GetRemainingTime() => (float)(timeStamp + duration - DayClock.Time);

    /// <summary>Returns the share of the duration that has passed, which exceeds 1 once it is over.</summary>
    public float GetNormalizedElapsedTime() => duration > 0 ? GetElapsedTime() / duration : 1;
}
