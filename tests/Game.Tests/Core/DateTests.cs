using Framework;
using Xunit;
using static Framework.Date.SeasonEnum;

namespace Game.Tests;

/// <summary>Tests dates, schedules and sorted listeners.</summary>
public class DateTests : GameTest
{
    [Theory]
    [InlineData(27, Winter, 2, 1, 0, Spring, 3)]
    [InlineData(0, Spring, 0, 113, 1, Spring, 1)]
    [InlineData(0, Summer, 0, -1, 27, Spring, 0)]
    [InlineData(0, Spring, 0, -100, 12, Spring, -1)]
    [InlineData(30, Spring, 0, 0, 2, Summer, 0)]
    public void Days_are_counted_over_seasons_and_years(
        int day, Date.SeasonEnum season, int year, int days, int newDay, Date.SeasonEnum newSeason, int newYear)
    {
        var date = new Date(day, (int)season, year).Add(days);
        Assert.Equal((newDay, newSeason, newYear), (date.day, date.SeasonAsEnum, date.year));
    }

    [Fact]
    public void Every_change_of_a_whole_date_is_announced_once()
    {
        int calls = 0;
        var date = Date.StartDate;
        date.AddListener(() => calls++);
        date.Add(0);
        date.SetDate(new Date(3, 1, 0));
        date.AdvanceByOne();
        Assert.Equal(3, calls);
        date.SetFromTotalDays(5);
        date.day = 40;
        Assert.Equal(3, calls);
        Assert.Equal(40, date.TotalDays);
    }

    [Theory]
    [InlineData(30, 0, 2, 1, 0, 1)]
    [InlineData(0, 4, 0, 0, 1, 1)]
    [InlineData(27, 3, 27, 3, 0, 0)]
    [InlineData(-1, 0, -1, 0, 0, 0)]
    public void Validation_carries_over_a_day_or_season_that_is_too_high(
        int day, int season, int newDay, int newSeason, int newYear, int notifications)
    {
        int calls = 0;
        var date = new Date(day, season, 0);
        date.AddListener(() => calls++);

        date.Validate();

        Assert.Equal((newDay, newSeason, newYear, notifications), (date.day, date.season, date.year, calls));
    }

    [Fact]
    public void The_seed_of_a_day_includes_the_seed_of_the_run()
    {
        Assert.Equal(28 + 7, Date.Today.ToSeed());
        GameState.Instance.seed = 8;
        Assert.Equal(28 + 8, Date.Today.ToSeed());
        GameSave.Instance = null;
        Assert.Equal(28, Date.Today.ToSeed());
    }

    [Fact]
    public void The_saved_form_has_three_numbers() =>
        Assert.Equal("""{"day":4,"season":2,"year":1}""", Engine.SaveJson.Write(new Date(4, 2, 1)));

    [Theory]
    [InlineData(4, Autumn, true)]
    [InlineData(4, Winter, false)]
    [InlineData(5, Autumn, false)]
    public void A_schedule_matches_only_dates_that_fit_all_its_lists(int day, Date.SeasonEnum season, bool available)
    {
        var fridays = new SpecificDate { weekdays = [Date.WeekdayEnum.Friday], seasons = [Autumn] };
        Assert.Equal(available, fridays.IsAvailableOnDate(new(day, (int)season, 0)));
    }

    [Fact]
    public void Sorted_listeners_run_in_order_despite_exceptions_and_removals()
    {
        var calls = new List<string>();
        var change = new SortedAction();
        void Late() => calls.Add("late");
        change.AddListener(() =>
        {
            calls.Add("fails");
            throw new InvalidOperationException("on purpose");
        });
        change.AddListener(() => calls.Add("first"), SortedAction.ORDER_FIRST);
        change.AddListener(Late, SortedAction.ORDER_LAST);
        change.AddListener(() => calls.Add("second"));
        change.AddListener(() => change.RemoveListener(Late), -1);          // takes effect at the next invocation

        Assert.StartsWith("[SortedAction]: System.InvalidOperationException: on purpose", CaptureLog(change.Invoke));
        Assert.Equal(["first", "fails", "second", "late"], calls);
        CaptureLog(change.Invoke);
        Assert.Equal(["first", "fails", "second", "late", "first", "fails", "second"], calls);
    }
}
