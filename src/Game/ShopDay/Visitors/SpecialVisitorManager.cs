using Engine;

namespace Game;

/// <summary>
/// The plan of a day's visits by story characters. Each character with an appointment at the place gets a part of the
/// day of their own, for as long as there are any left.
/// </summary>
public sealed class SpecialVisitorManager
{
    const float TIME_PADDING = 4;               // seconds kept free at both ends of the day and between its parts

    readonly LocationTemplate locationTemplate;
    readonly List<(float AppearTime, SpecialVisitorTemplate Visitor)> appearTimeOrderedVisitors = [];
    readonly List<VisitorTemplate> firstVisitors = [];
    readonly List<AppearTime> unUsedTimeSlots =
        [AppearTime.First, AppearTime.Morning, AppearTime.Noon, AppearTime.Afternoon, AppearTime.Last];

    /// <summary>Plans the visits of today at a place.</summary>
    public SpecialVisitorManager(LocationTemplate location)
    {
        locationTemplate = location;
        foreach (var visitor in Cards.ShuffledDuplicate(GetVisitorsWithAppointment(location)))
        {
            if (unUsedTimeSlots.Count == 0) break;
            AddEntryToTimeVisitorList(Cards.RandomEntry(unUsedTimeSlots), visitor);
        }
        appearTimeOrderedVisitors.Sort(static (a, b) => a.AppearTime.CompareTo(b.AppearTime));
    }

    /// <summary>The number of planned visits that have not begun.</summary>
    public int VisitorCount => appearTimeOrderedVisitors.Count;

    public bool IsEmpty => VisitorCount == 0;

    /// <summary>Whether every character who is to come before the ordinary visitors has been met today.</summary>
    public bool DidAllFirstVisitorsEnterTheShop => firstVisitors.TrueForAll(static visitor =>
        visitor.Char is not { } character
        || (character.TryGetOccurence(Character.OC_MET, out var meeting) && meeting.OccuredToday));

    /// <summary>Returns the next visit with its seconds after the start of spawning, or (-1, null) for none.</summary>
    public (float AppearTime, SpecialVisitorTemplate? Visitor) GetNextSpecialVisitor() =>
        IsEmpty ? (-1, null) : appearTimeOrderedVisitors[0];

    public void RemoveFirst() => appearTimeOrderedVisitors.RemoveAt(0);

    /// <summary>Lets the ordinary visitors come without waiting for a character who will never be met.</summary>
    public void StopWaitingFor(VisitorTemplate visitor) => firstVisitors.Remove(visitor);

    /// <summary>Returns a random time within a part of the day, in seconds after the start of spawning.</summary>
    public float GetAppearTime(AppearTime time)
    {
        const float Gap = TIME_PADDING / 2;
        float total = locationTemplate.totalDuration;
        return time switch
        {
            AppearTime.Any => GetAppearTime(AppearTimeUtility.RandomAppearTime()),
            AppearTime.First => 0,
            AppearTime.Morning => Rng.Float(TIME_PADDING, total / 3 - Gap),
            AppearTime.Noon => Rng.Float(total / 3 + Gap, total * 2 / 3 - Gap),
            AppearTime.Afternoon => Rng.Float(total * 2 / 3 + Gap, total - TIME_PADDING),
            _ => total,
        };
    }

    static IEnumerable<SpecialVisitorTemplate> GetVisitorsWithAppointment(LocationTemplate location)
    {
        foreach (var character in CMSManager.GetAtomsOfType<Character>())
        {
            if (character.visualizationTemplate is null || !character.TryGetVisitorTemplate(out var visitor)) continue;
            if (character.IsCharacterAtLocation(location)) yield return visitor;
        }
    }

    void AddEntryToTimeVisitorList(AppearTime time, SpecialVisitorTemplate visitor)
    {
        unUsedTimeSlots.Remove(time);
        appearTimeOrderedVisitors.Add((GetAppearTime(time), visitor));
        if (time == AppearTime.First) firstVisitors.Add(visitor);
    }
}
