using Framework;

namespace Game;

/// <summary>The scheduled events in the record of a day, which holds their names.</summary>
public static class EventRecords
{
    extension(DayData day)
    {
        /// <summary>Records that an event takes place on the day. Returns false if that was recorded already.</summary>
        public bool TryAddEvent(ScheduledEvent scheduledEvent)
        {
            if (day.events.Exists(name => IsNameOf(scheduledEvent, name))) return false;

            day.events.Add(scheduledEvent.name);
            return true;
        }

        public void RemoveEvent(ScheduledEvent scheduledEvent) =>
            day.events.RemoveAll(name => IsNameOf(scheduledEvent, name));

        /// <summary>Returns the events that take place on the day, in order, without those that no longer exist.</summary>
        public IEnumerable<ScheduledEvent> GetEventsToday() => day.events
            .Select(static name => CMSManager.GetAtomsOfType<ScheduledEvent>().FirstOrDefault(
                scheduledEvent => IsNameOf(scheduledEvent, name)))
            .OfType<ScheduledEvent>();
    }

    static bool IsNameOf(ScheduledEvent scheduledEvent, string name) =>
        name.Equals(scheduledEvent.name, StringComparison.OrdinalIgnoreCase);
}
