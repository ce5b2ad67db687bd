using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests the events of certain dates: the record of the day, their condition, and the newspaper's list.
/// </summary>
public class ScheduledEventTests : GameTest
{
    readonly ScheduledEvent fair = CreateEvent("day_Fair", day: 2);
    readonly ScheduledEvent parade = CreateEvent("day_Parade", day: 2);
    readonly ScheduledEvent regatta = CreateEvent("day_Regatta", day: 2);

    public ScheduledEventTests()
    {
        parade.priority = 3;
        regatta.priority = 2;
        CMSManager.BuildCMSTree([fair, parade, regatta]);
    }

    static ScheduledEvent CreateEvent(string name, int day) => new()
    {
        name = name,
        conditional = new ScheduleCondition { schedule = new() { days = [day] } },
    };

    [Fact]
    public void The_record_of_a_day_lists_the_events_that_take_place()
    {
        Assert.Empty(DayData.Today.events);
        CreateEvent("day_Opening", day: 0).Setup();
        fair.Setup();
        Assert.Equal(["day_Opening"], DayData.Today.events);
        Date.Today.Add(2);
        Assert.Equal(["day_Fair"], DayData.Today.events);

        DayData.Today.TryAddEvent(CreateEvent("DAY_FAIR", day: 0));
        Assert.Single(DayData.Today.events);
        Date.Today.Add(1);
        Assert.Empty(DayData.Today.events);
    }

    [Fact]
    public void An_effect_enters_the_events_of_today_into_the_record_once()
    {
        Date.Today.Add(2);
        new SaveTodaysEventsEffect().Start(GameplayEffect.None);
        new SaveTodaysEventsEffect().Start(GameplayEffect.None);
        Assert.Equal(["day_Fair", "day_Parade", "day_Regatta"], DayData.Today.events.Order());
    }

    [Theory]
    [InlineData(0, 3, true)]
    [InlineData(2, 2, true)]
    [InlineData(0, 1, false)]
    [InlineData(3, 2, false)]
    public void A_condition_finds_an_event_within_a_range_of_days(int first, int last, bool expected) =>
        Assert.Equal(expected, new EventCondition { scheduledEvent = fair, timeToEvent = [first, last] }.Evaluate());

    [Fact]
    public void The_events_of_a_day_are_shown_in_turn_the_most_important_first()
    {
        var slot = new EventSlotElement(dateOffset: 2);
        World.Add(new Canvas { Children = [slot] });
        slot.UpdateVisuals();
        var entries = slot.GetInChildren<Row>()!.Children;

        List<string> shown = [];
        for (int i = 0; i < 4; i++)
        {
            shown.Add(entries[0].Name);
            slot.MoveToNextEntry();
            Play(0.1f);
            slot.MoveToNextEntry();             // too soon
            Play(1);
        }

        Assert.Equal(["day_Parade", "day_Regatta", "day_Fair", "day_Parade"], shown);
    }
}
