using Engine;

namespace Game;

/// <summary>The part of a shop day in which a story character visits or speaks.</summary>
public enum AppearTime { Any, First, Morning, Noon, Afternoon, Last }

/// <summary>Converts the progress of a shop day to the part of the day that it lies in.</summary>
public static class AppearTimeUtility
{
    /// <summary>Returns the current part of the shop day, or <c>Any</c> while no day is running.</summary>
    public static AppearTime GetCurrentTime() => LocationTime.Today is { } today
        ? AppearTimeFromPercent(today.PassedTimePercent)
        : AppearTime.Any;

    /// <summary>Returns the part of the shop day for the fraction of the day that has passed.</summary>
    public static AppearTime AppearTimeFromPercent(float fraction) => fraction switch
    {
        <= 0.001f => AppearTime.First,
        <= 0.333f => AppearTime.Morning,
        <= 0.666f => AppearTime.Noon,
        <= 0.999f => AppearTime.Afternoon,
        _ => AppearTime.Last,
    };

    /// <summary>Returns <c>Noon</c> or <c>Afternoon</c>, each with the same chance.</summary>
    public static AppearTime RandomAppearTime() => (AppearTime)Rng.Int((int)AppearTime.Noon, (int)AppearTime.Last);
}
