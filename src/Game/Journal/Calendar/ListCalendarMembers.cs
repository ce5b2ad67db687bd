using Engine;
using Framework;

namespace Game;

/// <summary>
/// The characters with whom the player talked on the inspected day. Hidden, with its heading, if there are none.
/// </summary>
public sealed class CharactersMetCalendarMember : Row, ICalendarMember
{
    readonly PoolProvider<CharacterCalendarDisplay> displayMembers;

    public CharactersMetCalendarMember()
    {
        Spacing = 18;
        Align = Anchors.Left;
        displayMembers = new(this, static () => new());
    }

    public void OnDisplayDateChanged(CalendarContext context)
    {
        Character[] characters =
            [.. (context.DayData?.GetCharactersTalkedToToday() ?? []).Where(static one => one.TryGetIcon(out _))];
        Parent?.Active = characters.Length > 0;
        foreach (var (display, character) in displayMembers.GetAmountAndReset(characters.Length).Zip(characters))
        {
            display.Show(character);
            display.Active = true;
        }
    }
}

/// <summary>
/// The items that the player gained on the inspected day. Hidden, with its heading, if there are none.
/// </summary>
public sealed class ItemsGainedCalendarMember : Grid, ICalendarMember
{
    const float ItemSize = 84;
    const string HideAttribute = "property_Hide In Day Data Item View";

    readonly BoostableAttribute _hideAttribute = CMSManager.Get<BoostableAttribute>(HideAttribute);
    readonly PoolProvider<ItemCalendarDisplay> itemDisplays;

    public ItemsGainedCalendarMember()
    {
        CellSize = new(ItemSize);
        Spacing = 14;
        itemDisplays = new(this, static () => new(ItemSize));
    }

    public void OnDisplayDateChanged(CalendarContext context)
    {
        EquipableItem[] items =
            [.. (context.DayData?.ItemsGained.Items ?? []).Where(item => !item.HasAttribute(_hideAttribute))];
        Parent?.Active = items.Length > 0;
        foreach (var (display, item) in itemDisplays.GetAmountAndReset(items.Length).Zip(items))
        {
            display.Show(item);
            display.Active = true;
        }
    }
}

/// <summary>The events of the inspected day, the most important first.</summary>
public sealed class EventCalendarMember : Column, ICalendarMember
{
    readonly PoolProvider<EventCalendarDisplay> eventDisplays;

    public EventCalendarMember()
    {
        Spacing = 16;
        Align = Anchors.StretchTop;
        eventDisplays = new(this, static () => new());
    }

    /// <summary>
    /// Returns the events in the record of a day, or else those that are to take place on it, the most important first.
    /// </summary>
    public static List<ScheduledEvent> GetEvents(Date date, DayData? data) =>
    [
        .. data?.GetEventsToday().OrderByDescending(static scheduledEvent => scheduledEvent.priority)
            ?? ScheduledEvent.GetAll(date),
    ];

    public void OnDisplayDateChanged(CalendarContext context)
    {
        var events = GetEvents(context.InspectedDay, context.IsInTheFuture ? null : context.DayData);
        Active = events.Count > 0;
        foreach (var (display, scheduledEvent) in eventDisplays.GetAmountAndReset(events.Count).Zip(events))
        {
            display.Show(scheduledEvent);
            display.Active = true;
        }
    }
}

/// <summary>
/// The next events after the inspected day. Hidden, with its heading, for a day on which the shop was open.
/// </summary>
public sealed class ComingEventsCalendarMember : Column, ICalendarMember
{
    const int MaxEvents = 3;

    readonly PoolProvider<EventCalendarDisplay> eventDisplays;

    public ComingEventsCalendarMember()
    {
        Spacing = 16;
        Align = Anchors.StretchTop;
        eventDisplays = new(this, static () => new());
    }

    public void OnDisplayDateChanged(CalendarContext context)
    {
        bool isToCome = context.DistanceToToday >= 0 && context.DayData?.GetLocationVisited() is null;
        (int DaysAhead, ScheduledEvent Event)[] coming = isToCome ? [.. GetNext(context.DistanceToToday)] : [];
        Parent?.Active = coming.Length > 0;
        foreach (var (display, (daysAhead, scheduledEvent)) in
                 eventDisplays.GetAmountAndReset(coming.Length).Zip(coming))
        {
            display.Show(scheduledEvent, daysAhead);
            display.Active = true;
        }
    }

    /// <summary>Returns the next events after a day, with the days until each.</summary>
    /// <param name="day">In days from today.</param>
    static IEnumerable<(int DaysAhead, ScheduledEvent Event)> GetNext(int day) =>
        Enumerable.Range(day + 1, Date.DAYS_PER_SEASON)
            .SelectMany(static daysAhead => EventCalendarMember
                .GetEvents(new(Date.Today.TotalDays + daysAhead), data: null)
                .Select(scheduledEvent => (daysAhead, scheduledEvent)))
            .Take(MaxEvents);
}

/// <summary>
/// Steps through the tooltips of what is listed about the inspected day, for a player without a pointer.
/// </summary>
public sealed class TooltipCalendarMember(UIObject details) : Component, ICalendarMember
{
    readonly TooltipCycle tooltips = new(details);

    /// <summary>Opens the next tooltip, or closes the last one.</summary>
    public void ShowNext() => tooltips.Step(includeInactive: false);

    public void OnDisplayDateChanged(CalendarContext context) => tooltips.Reset();
}
