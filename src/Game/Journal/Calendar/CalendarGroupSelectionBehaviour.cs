using Framework;

namespace Game;

/// <summary>
/// A navigation strategy of a group that picks the day which the player inspects in the calendar, or else today.
/// </summary>
public sealed class CalendarGroupSelectionBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin is not NavigatableGroup group) return null;

        var days = group.GetNavigatables().Where(static element => element.Object is DayDisplayCalendarMember).ToList();
        var calendar = days.FirstOrDefault()?.Object.GetInParents<CalendarManager>();
        return Find(calendar?.DateToShow) ?? Find(Date.Today);

        NavigatableElement? Find(Date? date) =>
            days.Find(element => ((DayDisplayCalendarMember)element.Object).Day == date?.day);
    }
}
