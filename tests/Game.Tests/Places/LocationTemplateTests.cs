using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class LocationTemplateTests : GameTest
{
    readonly LocationTemplate park = new() { name = "location_Park", scene = "Park", totalDuration = 120 };

    [Theory]
    [InlineData(10, 3, 0.25f, 10)]
    [InlineData(10, 0, 0.25f, 8)]           // 7.5 goes up to the even neighbour
    [InlineData(5, 0, 0.5f, 2)]             // 2.5 goes down to it
    [InlineData(10, 0, 1.2f, 0)]
    [InlineData(10, -15, 0, 0)]
    public void The_fee_adds_the_travel_cost_takes_off_the_discount_and_is_never_negative(
        int price, int travelCost, float discount, int fee)
    {
        park.priceOfAttendance = price;
        park.travelCost = new() { valueGetter = new NaturalNumberValue { baseValue = travelCost } };
        park.travelCostDiscount = new() { valueGetter = new PercentileValue { basePercent = discount } };

        Assert.Equal(fee, park.GetPriceOfAttendance());
    }

    [Fact]
    public void A_place_records_when_it_locks_and_when_it_opens_again()
    {
        var gate = new ScriptableToggle { name = "gate" };
        park.lockedConditional = gate;
        park.Setup();
        Assert.Equal((false, false), (park.HasOccured("Locked"), park.HasOccured("Unlocked")));

        gate.SetState(true);
        Assert.Equal((true, false), (park.HasOccured("Locked"), park.HasOccured("Unlocked")));

        gate.SetState(false);
        Assert.True(park.HasOccured("Unlocked"));
    }

    [Fact]
    public void Visitors_come_evenly_without_a_curve_and_crowd_where_a_curve_is_high()
    {
        Assert.Equal([0, 40, 80], GetTimetable(3));

        park.visitorsOverTime = new([0, 3], [5, 3]);
        Assert.Equal([15, 45, 75, 105], GetTimetable(4));

        // Under a ramp, a share s of the visitors has come after the square root of s of the day.
        park.visitorsOverTime = new([0, 0], [1, 1]);
        Assert.Equal([60, 104], GetTimetable(2));

        int[] GetTimetable(int count) =>
            [.. Enumerable.Range(0, count).Select(i => (int)MathF.Round(park.GetTimeOfVisitor(i, count)))];
    }

    [Theory]
    [InlineData(0.5f, 1, true, false, 2)]       // 2.5 goes to the even neighbour
    [InlineData(1.5f, 1, true, false, 8)]
    [InlineData(0.7f, 2, true, false, 7)]
    [InlineData(0.7f, 2, true, true, 5)]
    [InlineData(0.8f, 2, false, false, 4)]
    [InlineData(-1, 1, true, false, 0)]
    public void A_profile_brings_its_share_and_repeats_nobody_before_everybody_has_come(
        float share, float boost, bool isBoosted, bool clamp, int count)
    {
        VisitorTemplate sailor = new(), scholar = new();
        var profile = new LocationVisitorProfile
        {
            dynamicFloat = share, impactedByExternalBoosts = isBoosted, clamp = clamp,
            locationVisitorProfiles =
                [new() { Template = sailor, count = 2 }, new() { Template = scholar, count = 3 }, new() { count = 9 }],
        };

        List<VisitorTemplate> visitors = [];
        profile.GetShare(boost, Date.Today).AppendAvailable(visitors);

        Assert.Equal(count, visitors.Count);
        if (count < 5) return;

        Assert.Equal(2, visitors.Take(5).Count(visitor => visitor == sailor));
        Assert.Equal(visitors.Take(count - 5), visitors.Skip(5));
    }

    [Theory]
    [InlineData(0.5f, true, true, 6, 3)]
    [InlineData(0.5f, true, false, 3, 3)]
    [InlineData(0.5f, false, true, 4, 2)]
    [InlineData(0.25f, false, false, 1, 1)]
    public void An_effect_brings_more_visitors_to_the_days_that_begin_before_it_is_stopped(
        float share, bool byItem, bool byDay, int count, int promised)
    {
        var more = new AddCustomers
        {
            percentage = share, boostedByItemEffects = byItem, boostedByExternalEffects = byDay,
            locationVisitors = [new() { Template = new(), count = 3 }, new() { Template = new(), count = 1 }],
        };
        var carrier = new GameplayEffect
        {
            attributes = [new() { valueGetter = new MultiplierValue { baseMultiplier = 1.5f } }],
        };
        var stack = new VisitorStack();

        more.Start(carrier);
        stack.InitVisitorList(multiplier: 2);
        Assert.Equal(count, stack.VisitorsToday);
        Assert.StartsWith($"{promised} ", more.GetDescription(carrier));

        more.Stop(carrier);
        stack.InitVisitorList(multiplier: 2);
        Assert.Equal(0, stack.VisitorsToday);
    }

    [Fact]
    public void Effects_bring_the_same_visitors_in_whatever_order_they_have_started()
    {
        var visitors = Enumerable.Range(0, 8).Select(static _ => new VisitorTemplate()).ToArray();
        GameplayEffect poster = new() { name = "poster" }, ladder = new() { name = "ladder" };
        AddCustomers readers = new() { locationVisitors = List(visitors[..4]) };
        AddCustomers sailors = new() { locationVisitors = List(visitors[4..]) };

        readers.Start(poster);
        sailors.Start(ladder);
        var drawn = Draw();

        readers.Stop(poster);
        readers.Start(poster);
        Assert.Equal(drawn, Draw());

        static LocationVisitorTemplates[] List(VisitorTemplate[] kinds) =>
            [.. kinds.Select(static kind => new LocationVisitorTemplates { Template = kind, count = 1 })];

        static VisitorTemplate[] Draw()
        {
            Rng.Source = new(1);
            var stack = new VisitorStack();
            stack.InitVisitorList(multiplier: 1);
            return [.. Enumerable.Range(0, stack.VisitorsToday).Select(_ => stack.GetNext()!)];
        }
    }

    [Theory]
    [InlineData(5, 0, false)]
    [InlineData(5, 1, true)]        // the higher one holds only on Mondays
    [InlineData(-1, 0, true)]
    public void The_highest_appointment_that_holds_on_a_day_decides_alone(int priority, int weekday, bool isAllowed)
    {
        var pim = new Character { name = "char_Pim" };
        var mondays = new ScheduleCondition { schedule = new() { weekdays = [Date.WeekdayEnum.Monday] } };
        CMSManager.BuildCMSTree(
        [
            pim,
            new CharacterAppointment
            {
                name = "walk", character = pim, appointment = new AnyOfLocations { locations = [park] },
            },
            new CharacterAppointment
            {
                name = "school", character = pim, appointment = new NoLocation(), priority = priority,
                condition = mondays,
            },
        ]);

        var condition = new CanCharacterBeAtLocationCondition { _character = pim, _location = park };
        Assert.Equal(isAllowed, condition.Evaluate(new Date(weekday, 1, 0)));
    }

    [Fact]
    public void The_clock_announces_one_time_a_tick_and_loses_none_that_falls_on_a_tick()
    {
        List<string> times = [];
        List<Asset> events = [];
        foreach (string name in (string[])["event_Morning", "event_MidMorning", "event_Noon"])
        {
            var time = new ScriptableEvent { name = name };
            time.AddListener(() => times.Add(name));
            events.Add(time);
        }
        CMSManager.BuildCMSTree(events);
        var clock = new LocationTime();
        clock.Init(new() { scene = "Park", totalDuration = 30 });        // an estimated 60 seconds

        Tick(afterSeconds: 15);                 // passes two borders at once
        Tick(afterSeconds: 15);                 // exactly noon
        Assert.Equal(["event_Morning"], times);

        Tick(afterSeconds: 1);
        Assert.Equal(["event_Morning", "event_Noon"], times);

        void Tick(int afterSeconds)
        {
            for (int i = 0; i < 16 * afterSeconds; i++) Frame.Step(1 / 16f);
            clock.Tick();
        }
    }
}
