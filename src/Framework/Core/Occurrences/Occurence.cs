using System.Text.Json.Serialization;
using Engine;

namespace Framework;

/// <summary>The saved record of one kind of happening in a run: when it last occurred, and how often.</summary>
public sealed class Occurence
{
    // Values of the date field that stand for no day.
    const int Never = -1;
    const int WasReset = -2;

    public int date = Never;                // in total days
    public long realWorldticks;             // 100-nanosecond steps since 1601
    public bool persistent = true;
    public int occurenceCount;

    [JsonIgnore] public bool occuredThisPlaySession;

    int previousDate = Never;

    /// <summary>Raised each time the happening occurs, and when its record is reset.</summary>
    public event Action? onOccured;

    /// <summary>
    /// The scaled time at which the happening last occurred, or the lowest one if it has not since the run was loaded.
    /// </summary>
    public double LastInvokedScaledTime { get; private set; } = float.MinValue;

    public bool HasOccured => date > 0;
    public bool OccuredToday => date == Date.Today.TotalDays;

    /// <summary>
    /// Scaled seconds since the happening last occurred; huge if it has not since the run was loaded.
    /// </summary>
    public float SecondsSinceLastOccurence => (float)(Clock.Time - LastInvokedScaledTime);

    public void SetOccured()
    {
        occurenceCount++;
        occuredThisPlaySession = true;
        previousDate = date;
        date = Date.Today.TotalDays;
        realWorldticks = DateTime.UtcNow.ToFileTimeUtc();
        LastInvokedScaledTime = Clock.Time;
        onOccured.InvokeSafely(nameof(Occurence));
    }

    /// <summary>
    /// Takes the latest occurrence back, because it was cut short. Nobody is told, or triggers would take that for
    /// another occurrence.
    /// </summary>
    public void TakeBack()
    {
        occurenceCount--;
        date = previousDate;
    }

    public void ResetOccured()
    {
        occurenceCount = 0;
        occuredThisPlaySession = false;
        date = WasReset;
        realWorldticks = 0;
        LastInvokedScaledTime = float.MinValue;
        onOccured.InvokeSafely(nameof(Occurence));
    }
}
