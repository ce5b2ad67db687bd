using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the journal's calendar tells about the days of the season.</summary>
public sealed class CalendarTests : IDisposable
{
    const int Today = 10;                       // of autumn, counted from 0

    readonly GameHost game = new();
    readonly SimulatedGamepad gamepad = new();
    readonly JournalPage page;
    readonly CalendarManager calendar;
    readonly DayDisplayCalendarMember[] days;

    public CalendarTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        _ = GameState.SetDateTo(new(Today, 2, 0));
        game.Play(0.5f).ConfirmPopUps().Play(0.5f);
        page = UIManager.GetScreen<JournalUIManager>().pages.First(static page => page.Name == "page_Calendar");
        calendar = page.GetInChildren<CalendarManager>()!;
        days = [.. page.GetAll<DayDisplayCalendarMember>()];
    }

    static StatisticsData Statistics => StatisticsData.Instance;

    public void Dispose()
    {
        gamepad.Dispose();
        game.Dispose();
    }

    [Theory]
    [InlineData(Today, "10: 1")]
    [InlineData(14, "10: 0.5, 14: 1")]
    [InlineData(-1, "10: 1")]                   // today
    public void The_inspected_day_is_outlined_and_today_half_as_much(int inspected, string outlines)
    {
        Open();
        calendar.SetInspectedDay(inspected);
        game.Play(0.5f);

        var outlined = days.Where(static day => GetOutline(day) > 0);
        Assert.Equal(outlines, string.Join(", ", outlined.Select(static day => $"{day.Day}: {GetOutline(day)}")));

        static float GetOutline(DayDisplayCalendarMember day) =>
            day.Children.OfType<Image>().First(static image => image.Picture?.Name == "kit/panel-card").Alpha;
    }

    [Theory]
    [InlineData(14, 14)]
    [InlineData(-1, Today)]
    public void A_strategy_finds_the_inspected_day(int inspected, int expected)
    {
        Open();
        var group = new NavigatableGroup();
        page.Add(group);
        calendar.SetInspectedDay(inspected);

        var next = new CalendarGroupSelectionBehaviour().GetNextNavigatable(new(group));

        Assert.Equal(days[expected], next?.Object);
    }

    [Theory]
    [InlineData(Today - 3, true)]
    [InlineData(Today, true)]
    [InlineData(Today + 1, true)]
    [InlineData(Today + 2, false)]
    public void The_weather_is_known_until_tomorrow(int day, bool isKnown)
    {
        Record(Today - 3, new());
        Open();
        calendar.SetInspectedDay(day);
        Assert.Equal(isKnown, page.GetAll<WeatherDisplayElement>().Single().IsActiveInWorld);
    }

    [Fact]
    public void A_day_that_is_over_tells_what_was_recorded()
    {
        var globe = CMSManager.Get<EquipableItem>("item_Globe");
        var treat = CMSManager.Get<EquipableItem>("item_SmallAd");
        Record(3, new()
        {
            vistorNamesTalkedTo = ["tobias", "Nobody"], events = ["day_HerringNight"],
            ItemsGained = new[] { globe, treat },
            LocationsVisited = new[] { CMSManager.Get<LocationTemplate>("location_Harbour") },
            BooksSold = [1, 2, 3, 4, 5, 6, 7],
        });
        Open();
        calendar.SetInspectedDay(3);
        game.Play(0.1f);

        string[] texts = GetTexts();
        Assert.All(
            ["Thursday 4", "Harbour", "Herring Night", "Tobias Pym", "Found a home: 28"],
            text => Assert.Contains(text, texts));
        Assert.Single(page.GetAll<ItemCalendarDisplay>(), static display => display.IsActiveInWorld);

        calendar.SetInspectedDay(4);
        game.Play(0.1f);
        texts = GetTexts();
        Assert.Contains("Found a home: 0", texts);
        Assert.All(["Harbour", "Herring Night", "Tobias Pym"], text => Assert.DoesNotContain(text, texts));
    }

    [Theory]
    [InlineData(15, "Nothing is planned for this day.")]
    [InlineData(16, "Herring Night")]
    public void A_day_to_come_tells_what_is_planned_and_hides_the_sales(int day, string text)
    {
        Open();
        Assert.Contains("17 Autumn: Herring Night", GetTexts());

        calendar.SetInspectedDay(day);
        game.Play(0.1f);
        Assert.Contains(text, GetTexts());
        Assert.Contains("21 Autumn: Mr Pym turns eighty", GetTexts());
        Assert.DoesNotContain(GetTexts(), static shown => shown.Contains("Found a home"));
    }

    [Fact]
    public void The_focus_inspects_a_day_but_the_pointer_has_to_click()
    {
        game.Press(gamepad, GamepadElement.DPadUp);
        Open();
        game.Press(gamepad, GamepadElement.DPadRight).Press(gamepad, GamepadElement.DPadDown).Play(0.1f);
        Assert.Equal(Today + 8, calendar.DateToShow.day);

        game.Click("Day_1").Hover("Day_6").Play(0.1f);          // the first click only takes over from the gamepad
        Assert.Equal(Today + 8, calendar.DateToShow.day);
        game.Click("Day_6").Play(0.1f);
        Assert.Equal(5, calendar.DateToShow.day);

        UIManager.GetScreen<JournalUIManager>().Close();
        game.Play(0.5f);
        Open();
        Assert.Equal(Today, calendar.DateToShow.day);
    }

    [Theory]
    [InlineData(20, GamepadElement.DPadRight, 21)]
    [InlineData(7, GamepadElement.DPadLeft, 6)]
    [InlineData(27, GamepadElement.DPadRight, 27)]
    [InlineData(0, GamepadElement.DPadLeft, 0)]
    [InlineData(3, GamepadElement.DPadUp, 3)]
    [InlineData(24, GamepadElement.DPadDown, 24)]
    public void The_focus_passes_from_week_to_week_and_rests_at_the_edge_of_the_season(
        int day, GamepadElement direction, int next)
    {
        game.Press(gamepad, GamepadElement.DPadUp);
        Open();
        days[day].Navigatable.SetSelected();
        game.Play(0.1f).Press(gamepad, direction).Play(0.1f);
        Assert.Equal(next, calendar.DateToShow.day);
    }

    [Fact]
    public void A_gamepad_reads_the_tooltips_of_a_day_one_after_the_other()
    {
        DayData.Today.TryAddCharacter(CMSManager.Get<Character>("char_Pim"));
        DayData.Today.ItemsGained = new[] { CMSManager.Get<EquipableItem>("item_Globe") };
        game.Press(gamepad, GamepadElement.DPadUp);
        Open();

        var shown = new List<bool>();
        for (int i = 0; i < 3; i++)
        {
            game.Press(gamepad, GamepadElement.South).Play(0.1f);
            shown.Add(TooltipManager.Instance!.IsShowingTooltip());
        }
        Assert.Equal([true, true, false], shown);
    }

    [Fact]
    public void The_right_stick_scrolls_what_there_is_to_tell_about_a_day()
    {
        Record(3, new() { events = [.. CMSManager.GetAtomsOfType<ScheduledEvent>().Select(static day => day.name)] });
        game.Press(gamepad, GamepadElement.DPadUp);
        Open();
        calendar.SetInspectedDay(3);
        game.Play(0.1f);
        var details = page.GetInChildren<ScrollView>()!;

        Assert.Equal([1, 0, 1], new[] { 0f, -1, 1 }.Select(Scroll));
        Assert.Equal(3, calendar.DateToShow.day);

        float Scroll(float direction)
        {
            gamepad.SetAxis(GamepadElement.RightStickY, direction);
            game.Play(1);
            return details.NormalizedPosition.Y;
        }
    }

    static void Record(int day, DayData data)
    {
        data.Day = new(Date.Today) { day = day };
        Statistics.days.Insert(0, data);
    }

    void Open()
    {
        UIManager.GetScreen<JournalUIManager>().SetCurrentPage(page);
        UIManager.GetScreen<JournalUIManager>().Open();
        game.Play(0.5f);
    }

    string[] GetTexts() =>
        [.. page.GetAll<Label>().Where(static label => label.IsActiveInWorld).Select(static label => label.ShownText)];
}
