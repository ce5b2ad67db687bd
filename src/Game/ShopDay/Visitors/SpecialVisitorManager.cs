using Engine;
using Framework;

namespace Game;

/// <summary>
/// The plan of a day's visits by story characters. Either one of them has a dialogue, or all those whose dialogues may
/// share a day. The others who have an appointment only look at books, each in a part of the day of their own.
/// </summary>
public sealed class SpecialVisitorManager
{
    const float TIME_PADDING = 4;               // seconds kept free at both ends of the day and between its parts

    readonly LocationTemplate locationTemplate;
    readonly List<(SpecialVisitorTemplate Visitor, DialogSnippet Snippet)> talkingVisitors = [];
    readonly List<(float AppearTime, SpecialVisitorTemplate Visitor)> appearTimeOrderedVisitors = [];
    readonly List<VisitorTemplate> firstVisitors = [];
    readonly List<AppearTime> unUsedTimeSlots =
        [AppearTime.First, AppearTime.Morning, AppearTime.Noon, AppearTime.Afternoon, AppearTime.Last];

    /// <summary>Plans the visits of today at a place.</summary>
    public SpecialVisitorManager(LocationTemplate location)
    {
        locationTemplate = location;
        var appointments = GetAppointments(location);
        ChooseTalkingVisitors(appointments);

        foreach (var (visitor, snippet) in talkingVisitors) AddEntryToTimeVisitorList(snippet.appearTime, visitor);
        foreach (var appointment in Cards.ShuffledDuplicate(appointments))
        {
            if (unUsedTimeSlots.Count == 0) break;
            if (IsTalking(appointment.GetCharacter())) continue;
            if (!appointment.GetCharacter().TryGetVisitorTemplate(out var visitor)) continue;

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

    /// <summary>Returns the dialogue for which a character comes today, or null.</summary>
    public DialogSnippet? GetDialogSnippet(SpecialVisitorTemplate visitor) =>
        talkingVisitors.Find(talking => talking.Visitor == visitor).Snippet;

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

    /// <summary>Returns the decisive appointment of each character that it lets come to a place today.</summary>
    static List<ICharacterLocationAppointment> GetAppointments(LocationTemplate location)
    {
        List<ICharacterLocationAppointment> appointments = [];
        foreach (var character in CMSManager.GetAtomsOfType<Character>())
        {
            if (character.visualizationTemplate is null || !character.TryGetVisitorTemplate(out _)) continue;
            if (!character.TryGetHighestPriorityAppearance(out var appointment)) continue;

            if (appointment.AvailableAtLocation(location)) appointments.Add(appointment);
        }
        return appointments;
    }

    /// <summary>
    /// Returns the dialogue that an appointment is made for. One that is only about the place leaves the choice to the
    /// character, who may have nothing to say.
    /// </summary>
    static DialogSnippet? GetSnippet(ICharacterLocationAppointment appointment) =>
        appointment as DialogSnippet
        ?? appointment.GetCharacter().GetDialogSnippet(new(AppearTime.Any, DialogLayer.InShop));

    /// <summary>
    /// Chooses who speaks today. The most important dialogue decides whether it is the only one, or one of all those
    /// that may be played with others.
    /// </summary>
    void ChooseTalkingVisitors(IEnumerable<ICharacterLocationAppointment> appointments)
    {
        DialogSnippet[] snippets = [.. appointments.Select(GetSnippet).OfType<DialogSnippet>()];
        var first = snippets.MaxBy(static snippet => snippet.GetPriority());
        if (first is null) return;

        foreach (var snippet in first.playWithOthers ? snippets.Where(static one => one.playWithOthers) : [first])
        {
            if (!snippet.character!.TryGetVisitorTemplate(out var visitor))
            {
                Log.Warning($"Could not find a visitor template for {snippet.name}");
                continue;
            }

            talkingVisitors.Add((visitor, snippet));
            Log.Message($"{visitor.name} will talk node: {snippet.nodeName}.");
        }
    }

    bool IsTalking(Character character) => talkingVisitors.Exists(talking => talking.Visitor.Char == character);

    void AddEntryToTimeVisitorList(AppearTime time, SpecialVisitorTemplate visitor)
    {
        unUsedTimeSlots.Remove(time);
        appearTimeOrderedVisitors.Add((GetAppearTime(time), visitor));
        if (time == AppearTime.First) firstVisitors.Add(visitor);
    }
}
