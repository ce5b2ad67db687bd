using Engine;

namespace Game;

/// <summary>
/// The clock that measures a shop day: the visitors' timetable, the light, sales, offers, and the timers of effects. It
/// follows game time, but stands still while a dialogue waits for the player, so that reading neither costs nor gains
/// anything. Outside a shop day it always runs.
/// </summary>
public static class DayClock
{
    static double secondsStoodStill;

    /// <summary>The clock's seconds since the last start or restart of the game.</summary>
    public static double Time => Clock.Time - secondsStoodStill;

    /// <summary>The part of the current frame's seconds of game time that the clock measures: all or nothing.</summary>
    public static float Delta => StandsStill ? 0 : Clock.Delta;

    static bool StandsStill => Location.IsOnLocation && UIManager.DialogBox.IsAwaitingPlayer;

    /// <summary>Leaves out the current frame if the clock stands still. The day calls it once a frame.</summary>
    public static void Update() => secondsStoodStill += Clock.Delta - Delta;
}

/// <summary>Waits for a number of seconds of the <see cref="DayClock"/>.</summary>
public sealed class DaySeconds(float seconds) : IWait
{
    readonly double endTime = DayClock.Time + seconds;

    public bool IsDone => DayClock.Time >= endTime;
}
