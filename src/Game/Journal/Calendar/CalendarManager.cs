using Engine;
using Framework;

namespace Game;

/// <summary>A part of the calendar page that tells something about the day that the player inspects.</summary>
public interface ICalendarMember
{
    void OnDisplayDateChanged(CalendarContext context);
}

/// <summary>What the parts of the calendar page are told about the inspected day of the current season.</summary>
/// <param name="DayData">The record of the day, or null for a day to come and for one that is long over.</param>
public readonly record struct CalendarContext(DayData? DayData, Date InspectedDay, CalendarManager CalendarManager)
{
    /// <summary>The number of days from today to the inspected day; negative in the past.</summary>
    public int DistanceToToday => InspectedDay.day - Date.Today.day;

    public bool IsInTheFuture => DistanceToToday > 0;
}

/// <summary>
/// A component that keeps the day which the player inspects in the calendar, and tells all parts of the page about it.
/// Whenever the page is opened, that day is today.
/// </summary>
public sealed class CalendarManager : Component
{
    ICalendarMember[] calendarMembers = [];

    /// <summary>The inspected day.</summary>
    public Date DateToShow { get; private set; } = new();

    /// <summary>Inspects a day of the current season, counted from 0. A negative number inspects today.</summary>
    public void SetInspectedDay(int day)
    {
        DateToShow = new(Date.Today);
        if (day >= 0) DateToShow.day = day;
        UpdateMembers();
    }

    public void UpdateMembers()
    {
        StatisticsData.Instance.TryGet(DateToShow, out var data);
        var context = new CalendarContext(data, DateToShow, this);
        foreach (var member in calendarMembers) member.OnDisplayDateChanged(context);
    }

    /// <summary>Takes all members below this component's object, in their order.</summary>
    public void CollectChildren() => calendarMembers = [.. Object.GetAll<ICalendarMember>()];

    protected override void OnCreated() => CollectChildren();

    protected override void OnEnabled()
    {
        LocalizationManager.onLanguageChanged += UpdateMembers;
        SetInspectedDay(-1);
    }

    protected override void OnDisabled() => LocalizationManager.onLanguageChanged -= UpdateMembers;
}
