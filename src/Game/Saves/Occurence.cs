using System.Text.Json.Serialization;
using Engine;

namespace Game;

/// <summary>Something that can happen in a run: when it last did, and how often.</summary>
public sealed class Occurence
{
    const int Never = -1, Forgotten = -2;

    public int date = Never;                // in total days
    public long realWorldticks;             // 100-nanosecond steps since 1601
    public bool persistent = true;
    public int occurenceCount;

    [JsonIgnore] public bool occuredThisPlaySession;
    double lastInvokedScaledTime = float.MinValue;

    /// <summary>After every happening, and when it is forgotten.</summary>
    public event Action? onOccured;

    public bool HasOccured => date > 0;
    public bool OccuredToday => date == Date.Today.TotalDays;
    public float SecondsSinceLastOccurence => (float)(Clock.Time - lastInvokedScaledTime);

    public void SetOccured()
    {
        occurenceCount++;
        occuredThisPlaySession = true;
        date = Date.Today.TotalDays;
        realWorldticks = DateTime.UtcNow.ToFileTimeUtc();
        lastInvokedScaledTime = Clock.Time;
        onOccured.InvokeSafely(nameof(Occurence));
    }

    public void ResetOccured()
    {
        (date, realWorldticks, occurenceCount, occuredThisPlaySession, lastInvokedScaledTime) = (Forgotten, 0, 0, false, float.MinValue);
        onOccured.InvokeSafely(nameof(Occurence));
    }
}
