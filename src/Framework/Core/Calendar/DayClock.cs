using Engine;

namespace Framework;

/// <summary>
/// The clock that measures a day: the visitors' timetable, the light, sales, offers, and the timers of effects. It
/// follows game time, but stands still while a dialogue waits for the player, so that reading neither costs nor gains
/// anything. Between two days it always runs.
/// </summary>
public static class DayClock
{
    static Func<bool>? isAwaitingPlayer;
    static double secondsStoodStill;

    /// <summary>Whether a day is being played.</summary>
    public static bool IsDay => isAwaitingPlayer is not null;

    /// <summary>The clock's seconds since the last start or restart of the game.</summary>
    public static double Time => Clock.Time - secondsStoodStill;

    /// <summary>The part of the current frame's seconds of game time that the clock measures: all or nothing.</summary>
    public static float Delta => isAwaitingPlayer?.Invoke() == true ? 0 : Clock.Delta;

    /// <summary>Begins a day.</summary>
    /// <param name="isAwaitingPlayer">Tells whether the clock has to stand still at the moment.</param>
    public static void StartDay(Func<bool> isAwaitingPlayer) => DayClock.isAwaitingPlayer = isAwaitingPlayer;

    public static void EndDay() => isAwaitingPlayer = null;

    /// <summary>Leaves out the current frame if the clock stands still. The day calls it once a frame.</summary>
    public static void Update() => secondsStoodStill += Clock.Delta - Delta;
}

/// <summary>Waits for a number of seconds of the <see cref="DayClock"/>.</summary>
public sealed class DaySeconds(float seconds) : IWait
{
    readonly double endTime = DayClock.Time + seconds;

    public bool IsDone => DayClock.Time >= endTime;
}
