using Framework;

namespace Game;

/// <summary>An effect that enters the events which take place today into the record of the day.</summary>
public sealed class SaveTodaysEventsEffect : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        foreach (var scheduledEvent in ScheduledEvent.GetAll(Date.Today)) DayData.Today.TryAddEvent(scheduledEvent);
    }
}
