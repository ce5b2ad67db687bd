using Framework;

namespace Game;

/// <summary>
/// How far a shop day has come. It measures the time of the <see cref="DayClock"/> as a share of the day's estimated
/// length, and announces five times of day as that share grows.
/// </summary>
public sealed class LocationTime
{
    public const float MORNING_BORDER = 0.05f;
    public const float MID_MORNING_BORDER = 0.2f;
    public const float NOON_BORDER = 0.5f;
    public const float AFTERNOON_BORDER = 0.7f;
    public const float EVENING_BORDER = 0.95f;

    // A day lasts longer than the visitors' timetable: they queue, browse and walk away.
    const float DurationFactor = 1.5f;
    const float ExtraSeconds = 15;

    static readonly (float Border, string Event)[] timesOfDay =
    [
        (MORNING_BORDER, "event_Morning"), (MID_MORNING_BORDER, "event_MidMorning"), (NOON_BORDER, "event_Noon"),
        (AFTERNOON_BORDER, "event_Afternoon"), (EVENING_BORDER, "event_Evening"),
    ];

    float _lastPercentTime;

    /// <summary>How far the day that is being played has come, or null between days.</summary>
    public static LocationTime? Today { get; set; }

    /// <summary>The seconds that the day is expected to last at most.</summary>
    public float EstimatedDuration { get; private set; }

    /// <summary>The time at which the visitor phase began; before that phase, at which the day began.</summary>
    public double StartTime { get; private set; }

    public float PassedSeconds => (float)(DayClock.Time - StartTime);

    /// <summary>The share of the estimated length that has passed. It exceeds 1 on a long day.</summary>
    public float PassedTimePercent => PercentTime(DayClock.Time);

    /// <summary>Starts measuring a day at a place.</summary>
    public void Init(LocationTemplate template)
    {
        EstimatedDuration = template.totalDuration * DurationFactor + ExtraSeconds;
        Restart();
    }

    /// <summary>Returns the share of the estimated length that has passed at a time of the <see cref="DayClock"/>.</summary>
    public float PercentTime(double time) => (float)(time - StartTime) / EstimatedDuration;

    public void Restart() => StartTime = DayClock.Time;

    /// <summary>Puts the clock to the end of the day, without announcing any time of day.</summary>
    public void SkipToEvening() => StartTime = DayClock.Time - EstimatedDuration;

    /// <summary>Announces the earliest time of day that has been passed since the last tick, and no other.</summary>
    public void Tick()
    {
        float last = _lastPercentTime;
        float now = PassedTimePercent;
        _lastPercentTime = now;
        foreach (var (border, announcement) in timesOfDay)
        {
            // A tick that falls exactly on a border leaves that border to the next tick.
            if (border < last || border >= now) continue;

            ScriptableEvent.TryInvoke(announcement);
            return;
        }
    }
}
