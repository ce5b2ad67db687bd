using Engine;
using Framework;

namespace Game;

/// <summary>Owns the time of day, which lighting follows. The time stands still unless it is set or blended.</summary>
public static class GameWorldTimeManager
{
    static float targetTime;
    static float secondsPerDay;

    /// <summary>Raised whenever the time of day changes, which is every frame during a blend.</summary>
    public static event Action? onTimeChanged;

    /// <summary>The time of day, from 0 in the morning to 1 at night.</summary>
    public static float CurrentTimeNormalized
    {
        get;
        private set
        {
            if (field.IsNearly(value)) return;

            field = value;
            onTimeChanged.InvokeSafely(nameof(GameWorldTimeManager));
        }
    } = 0.5f;

    /// <summary>Sets the time of day at once, clamped to the range from 0 to 1, and stops a running blend.</summary>
    public static void SetTime(float time)
    {
        StopBlend();
        CurrentTimeNormalized = Math.Clamp(time, 0, 1);
    }

    /// <summary>
    /// Starts advancing the time of day towards a target at a constant rate. A target in the past is jumped to in the
    /// next frame.
    /// </summary>
    /// <param name="seconds">
    /// The seconds of the <see cref="DayClock"/> that a whole day from 0 to 1 would take at this rate.
    /// </param>
    public static void SetWorldTimeSmoothDurationBased(float time, float seconds)
    {
        if (seconds == 0)
        {
            SetTime(time);
            return;
        }

        StopBlend();
        targetTime = Math.Clamp(time, 0, 1);
        secondsPerDay = MathF.Abs(seconds);
        GameInitializerManaged.OnUpdate += AdvanceBlend;
    }

    /// <summary>
    /// Starts advancing the time of day towards a target, as if a whole day took the remaining time divided by a speed.
    /// A speed that is not positive counts as 1.
    /// </summary>
    public static void SetWorldTimeSmoothSpeedBased(float time, float speed) =>
        SetWorldTimeSmoothDurationBased(time, (time - CurrentTimeNormalized) / (speed > 0 ? speed : 1));

    /// <summary>Stops the time of day from advancing and leaves it where it is.</summary>
    public static void StopBlend() => GameInitializerManaged.OnUpdate -= AdvanceBlend;

    static void AdvanceBlend()
    {
        CurrentTimeNormalized = MathF.Min(targetTime, CurrentTimeNormalized + DayClock.Delta / secondsPerDay);
        if (CurrentTimeNormalized.IsNearly(targetTime)) StopBlend();
    }
}
