using Engine;

namespace Game;

/// <summary>The time of day, from morning, 0, to night, 1. It stands still unless somebody lets it pass.</summary>
public static class GameWorldTimeManager
{
    static float goal, duration;

    public static event Action? onTimeChanged;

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

    public static void SetTime(float time)
    {
        StopBlend();
        CurrentTimeNormalized = Math.Clamp(time, 0, 1);
    }

    /// <summary>Time never runs backwards: to an earlier one it jumps.</summary>
    /// <param name="seconds">That a whole day would take, in game time.</param>
    public static void SetWorldTimeSmoothDurationBased(float time, float seconds)
    {
        StopBlend();
        (goal, duration) = (Math.Clamp(time, 0, 1), MathF.Abs(seconds));
        GameInitializerManaged.OnUpdate += Pass;
    }

    public static void StopBlend() => GameInitializerManaged.OnUpdate -= Pass;

    static void Pass()
    {
        CurrentTimeNormalized = duration == 0 ? goal : MathF.Min(goal, CurrentTimeNormalized + Clock.Delta / duration);
        if (CurrentTimeNormalized.IsNearly(goal)) StopBlend();
    }
}
