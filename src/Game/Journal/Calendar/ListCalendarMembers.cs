using Engine;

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
public sealed class ItemsGainedCalendarMember : Row, ICalendarMember
{
    const string HideAttribute = "property_Hide In Day Data Item View";

    readonly BoostableAttribute _hideAttribute = CMSManager.Get<BoostableAttribute>(HideAttribute);
    readonly PoolProvider<ItemCalendarDisplay> itemDisplays;

    public ItemsGainedCalendarMember()
    {
        Spacing = 14;
        Align = Anchors.Left;
        itemDisplays = new(this, static () => new(size: 84));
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
    public static List<ScheduledEvent> GetEvents(Date date, DayData? data)
    {
        var events = data?.GetEventsToday()
            ?? CMSManager.GetAtomsOfType<ScheduledEvent>().Where(scheduledEvent => scheduledEvent.OccursOnDate(date));
        return [.. events.OrderByDescending(static scheduledEvent => scheduledEvent.priority)];
    }

    public void OnDisplayDateChanged(CalendarContext context)
    {
        var events = GetEvents(context.InspectedDay, context.IsInTheFuture ? null : context.DayData);
        foreach (var (display, scheduledEvent) in eventDisplays.GetAmountAndReset(events.Count).Zip(events))
        {
            display.Show(scheduledEvent);
            display.Active = true;
        }
    }
}
