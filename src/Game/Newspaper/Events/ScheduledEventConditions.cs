using System.ComponentModel.DataAnnotations;
using Framework;

namespace Game;

/// <summary>
/// A condition that holds when a scheduled event takes place within a range of days, counted from the day asked.
/// </summary>
public sealed class EventCondition : DayCondition
{
    public required ScheduledEvent scheduledEvent;

    /// <summary>The first and the last day of the range: <c>[0, 3]</c> is the day asked and the next three.</summary>
    [Length(2, 2)] public int[] timeToEvent = [0, 0];

    readonly Date day = new();              // reused, so that evaluation allocates nothing

    protected override bool EvaluateNonNegated(Date date)
    {
        for (int offset = timeToEvent[0]; offset <= timeToEvent[1]; offset++)
        {
            if (scheduledEvent.OccursOnDate(day.SetFromTotalDays(date.TotalDays + offset))) return true;
        }

        return false;
    }
}
