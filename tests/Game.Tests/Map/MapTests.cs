using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests which places the map offers and how one is chosen, on the first morning of the real game.</summary>
public sealed class MapTests : IDisposable
{
    readonly GameHost game = new();

    public MapTests() =>
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);

    static string[] Offered => [.. World.GetAll<LocationButton>(activeOnly: true).Select(Describe).Order()];

    /// <summary>All that the details panel says.</summary>
    static string DetailsText =>
        string.Join('\n', World.Get<PlaceDetails>()!.GetAll<Label>(activeOnly: true).Select(static one => one.ShownText));

    public void Dispose() => game.Dispose();

    [Fact]
    public void Buttons_follow_unlocking_and_the_lock_while_the_map_is_open()
    {
        Assert.Equal(["Harbour (locked)", "MarketSquare"], Offered);

        Unlock("Park");
        for (int day = 0; day < 4; day++) GameState.FinishDay();
        game.Play(0.1f);
        Assert.Equal(["Harbour", "MarketSquare", "Park (new)"], Offered);
    }

    [Fact]
    public void A_feast_is_on_the_map_only_on_its_day_even_if_the_day_changes_while_the_map_is_open()
    {
        var place = GetPlace("MarketSquare");
        game.Hover("MarketSquare").Play(0.1f);
        var feastDay = new Date(Date.Today.TotalDays);
        while (!ScheduledEvent.GetAll(feastDay).Any(feast => feast.places.Contains(place))) feastDay.AdvanceByOne();

        GameState.SetDateTo(new(feastDay.TotalDays));
        var feast = ScheduledEvent.GetToday(place)!;
        game.Play(0.1f);
        Assert.True(IsOnButton());
        Assert.Contains(feast.body.GetFirstClean(), DetailsText, StringComparison.Ordinal);

        GameState.FinishDay();
        game.Play(0.1f);
        Assert.False(IsOnButton());
        Assert.DoesNotContain(feast.body.GetFirstClean(), DetailsText, StringComparison.Ordinal);

        bool IsOnButton() => GameHost.Find<LocationButton>("MarketSquare").GetAll<Image>(activeOnly: true)
            .Any(image => image.Picture == feast.icon);
    }

    [Fact]
    public void Places_with_one_scene_have_one_button_which_leads_to_the_best_that_is_open()
    {
        var usual = GetPlace("MarketSquare");
        var isOver = AddFair(usual.scene);
        var fair = GetPlace("Fair");
        Assert.Equal((usual, 2), (GetShown(), Offered.Length));
        game.Hover("MarketSquare");
        SimulatedInput.MoveMouseTo(default);

        Unlock("Fair");
        Assert.Equal((fair, 2), (GetShown(), Offered.Length));
        Assert.Equal(fair, UIManager.GetScreen<MapUIManager>().ShownPlace);

        isOver.SetState(true);
        game.Play(0.1f);
        Assert.Equal((usual, 2), (GetShown(), Offered.Length));

        isOver.SetState(false);
        game.Play(0.1f).Hover("MarketSquare").Click("Map_Set_Up").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        game.Click("Stocking_Open_Shop").UntilIn(usual.scene);
        Assert.Equal(fair, Location.Template);

        static LocationTemplate GetShown() => GameHost.Find<LocationButton>("MarketSquare").Template;
    }

    [Fact]
    public void The_focus_stays_on_a_place_when_it_gives_way_to_another_with_its_scene()
    {
        using var gamepad = new SimulatedGamepad();
        var isOver = AddFair("MarketSquare");
        Unlock("Fair");
        for (int i = 0; i < 3; i++) game.Press(gamepad, GamepadElement.DPadUp);     // into the corner
        game.Press(gamepad, GamepadElement.DPadDown);
        foreach (bool isPast in (bool[])[true, false, true])
        {
            isOver.SetState(isPast);
            game.Play(0.1f);
            var focus = Assert.IsType<LocationButton>(NavigatableBase.currentElement!.Object);
            Assert.Equal(GetPlace(isPast ? "MarketSquare" : "Fair"), focus.Template);
        }
    }

    [Fact]
    public void The_details_say_at_once_that_their_place_has_closed_and_that_it_is_open_again()
    {
        var isOver = AddFair("Park");
        Unlock("Fair");
        game.Hover("Park");
        foreach (bool isClosed in (bool[])[false, true, false])
        {
            isOver.SetState(isClosed);
            game.Play(0.1f);
            Assert.Equal(isClosed, DetailsText.Contains("Not open yet", StringComparison.Ordinal));
        }
    }

    [Fact]
    public void A_place_that_content_hides_takes_its_details_along()
    {
        var isGone = new ScriptableToggle { name = "toggle_IsGone" };
        var square = GetPlace("MarketSquare");
        square.hiddenConditional = isGone;
        square.hiddenConditional.Setup();
        game.GoTo(SceneLoader.MAP_SCENE).Play(0.5f).Hover("MarketSquare");
        isGone.SetState(true);
        game.Play(0.1f);
        Assert.Null(UIManager.GetScreen<MapUIManager>().ShownPlace);
    }

    [Fact]
    public void A_finger_shows_the_details_of_a_place_that_has_the_focus_already()
    {
        var map = UIManager.GetScreen<MapUIManager>();
        for (int taps = 0; taps < 2; taps++)
        {
            map.ShowDetails(GetPlace("Harbour"));
            game.Play(0.1f).Tap("MarketSquare").Play(1);
        }
        Assert.Equal(GetPlace("MarketSquare"), map.ShownPlace);
    }

    [Fact]
    public void A_locked_place_tells_about_itself_but_audibly_refuses_a_click()
    {
        game.Click("Harbour").Play(0.05f);
        var voices = World.GetAll<Voice>(activeOnly: true);
        Assert.Contains(voices, static voice => voice is { IsPlaying: true, Clip.Name: "ui-denied" });

        game.Play(1);
        Assert.Equal(GetPlace("Harbour"), UIManager.GetScreen<MapUIManager>().ShownPlace);
        Assert.True(SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));
    }

    [Fact]
    public void The_map_says_why_the_Harbour_is_closed_and_names_the_day_on_which_it_opens()
    {
        var openingDay = new Date(Date.Today.TotalDays);
        while (GetPlace("Harbour").lockedConditional.condition.Evaluate(openingDay)) openingDay.AdvanceByOne();

        game.Hover("Harbour").Play(1);
        Assert.Contains("Wet paint.", DetailsText, StringComparison.Ordinal);
        Assert.Contains($"{openingDay.WeekdayAsEnum}", DetailsText, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("MarketSquare", "Tuesday")]
    [InlineData("Harbour", "Monday")]
    public void The_map_names_busy_weekdays_from_the_week_on_in_which_they_are_busy(string name, string busyDay)
    {
        var place = GetPlace(name);
        var regulars = CMSManager.Get<LocationVisitorProfile>($"profile_{name}").dynamicFloat;
        HashSet<float> shares = [];
        for (int day = 0; day < Date.WEEKDAYS; day++)
        {
            ShowDetails();
            shares.Add(regulars.currentValue);
            Assert.DoesNotContain(busyDay, DetailsText, StringComparison.Ordinal);
            GameState.FinishDay();
        }

        Assert.Single(shares);
        ShowDetails();
        Assert.Contains(busyDay, DetailsText, StringComparison.Ordinal);

        void ShowDetails()
        {
            UIManager.GetScreen<MapUIManager>().HideDetails();
            UIManager.GetScreen<MapUIManager>().ShowDetails(place);
            game.Play(0.1f);
        }
    }

    [Fact]
    public void The_prompt_for_setting_up_shows_only_while_its_press_does_that()
    {
        using var gamepad = new SimulatedGamepad();
        var prompt = GameHost.Find<TextButton>("Map_Set_Up").GetAll<ButtonPrompt>().Single();
        game.Press(gamepad, GamepadElement.DPadUp).Press(gamepad, GamepadElement.DPadUp);    // the first plugs it in
        Assert.Equal(("MarketSquare", 1), (NavigatableBase.currentElement!.Object.Name, prompt.Alpha));

        game.Press(gamepad, GamepadElement.DPadUp);
        Assert.Equal(("Escape", 0), (NavigatableBase.currentElement!.Object.Name, prompt.Alpha));
    }

    [Fact]
    public void A_place_can_be_chosen_without_the_money_for_its_fee_and_is_remembered_on_the_way_back()
    {
        Inventory.Instance.money.Set(0);
        Unlock("OldTheatre");
        game.Hover("OldTheatre").Click("Map_Set_Up").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.Equal("location_OldTheatre", GameState.Instance.selectedLocation);

        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.Equal(GetPlace("OldTheatre"), UIManager.GetScreen<MapUIManager>().ShownPlace);
    }

    [Fact]
    public void The_first_tap_on_another_place_shows_its_details_and_the_second_chooses_it()
    {
        Unlock("Park");
        game.Tap("Park").Play(1);
        Assert.Equal(GetPlace("Park"), UIManager.GetScreen<MapUIManager>().ShownPlace);
        Assert.True(SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));

        game.Tap("Park").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
    }

    [Fact]
    public void The_details_come_back_with_the_map_when_the_newspaper_closes()
    {
        for (int day = 0; day < 4; day++) GameState.FinishDay();
        game.Play(0.1f).ConfirmPopUps().Hover("Harbour").Click("Paper").Play(1).Press(Key.Escape).Play(1);
        Assert.Equal(GetPlace("Harbour"), UIManager.GetScreen<MapUIManager>().ShownPlace);
        Assert.True(GameHost.Find<TextButton>("Map_Set_Up").IsActiveInWorld);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_journal_opens_at_the_page_of_the_shown_place_once_there_is_a_journal(bool isTouch)
    {
        Unlock("Park");
        game.Hover("Park");
        Assert.DoesNotContain(World.GetAll<RoundButton>(activeOnly: true), static button => button.Name == "PlacePage");

        GameState.FinishDay();
        game.Play(0.1f).ConfirmPopUps().Hover("MarketSquare").Hover("Park");
        if (isTouch) game.Tap("PlacePage").Play(1);
        else game.Click("PlacePage").Play(1);

        Assert.True(UIManager.GetScreen<JournalUIManager>().Active);
        Assert.Equal("page_Park", UIManager.GetScreen<JournalUIManager>().CurrentPage.Name);
    }

    [Fact]
    public void Enter_sets_up_at_the_shown_place_as_its_prompt_says_wherever_the_mouse_is()
    {
        Unlock("Park");
        game.Hover("Park");
        SimulatedInput.MoveMouseTo(Vector2.Zero);
        game.Play(0.1f).Press(Key.Enter).UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.Equal("location_Park", GameState.Instance.selectedLocation);
    }

    [Theory]
    [InlineData("HerringNight", "Harbour")]
    [InlineData("LongNight", "Harbour MarketSquare Park")]
    public void A_feast_shows_on_the_buttons_and_in_the_details_of_its_places(string name, string places)
    {
        var feast = WakeOn(name);
        Unlock("Park");

        var buttons = World.GetAll<LocationButton>(activeOnly: true);
        var marked = buttons.Where(button =>
            button.GetAll<Image>(activeOnly: true).Exists(image => image.Picture == feast.icon));
        Assert.Equal(places.Split(' '), marked.Select(static button => button.Name).Order());
        foreach (var button in buttons)
        {
            game.Hover(button.Name).Play(0.1f);
            var texts = World.Get<PlaceDetails>()!.GetAll<Label>(activeOnly: true);
            bool isTold = texts.Exists(text => text.ShownText.Contains(feast.body.GetFirstClean()));
            Assert.Equal(marked.Contains(button), isTold);
        }
    }

    [Theory]
    [InlineData(1, false)]                  // in the first week, all regulars come every day
    [InlineData(8, true)]
    [InlineData(9, false)]
    public void The_details_say_that_the_market_is_busy_on_a_tuesday(int daysFromNow, bool isBusy)
    {
        Date.Today.Add(daysFromNow);
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Sunny"));
        game.GoTo(SceneLoader.MAP_SCENE).Play(0.5f);
        var texts = World.Get<PlaceDetails>()!.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText);
        Assert.Equal(isBusy, texts.Any(static text => text.StartsWith("Busy today", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_strategy_finds_the_open_place_with_the_highest_priority()
    {
        Unlock("Park");
        game.Play(0.1f);
        var group = new NavigatableGroup();
        GameHost.Find<LocationButton>("Park").Parent!.Parent!.Add(group);
        var park = GetPlace("Park");
        park.priority += 100;

        var next = new LocationButtonSelectionBehaviour().GetNextNavigatable(new(group));

        park.priority -= 100;
        Assert.Equal("Park", next?.Object.Name);
    }

    [Fact]
    public void The_focus_begins_on_the_last_place_and_stops_at_the_edge_of_the_map()
    {
        using var gamepad = new SimulatedGamepad();
        Unlock("Park");
        game.Click("Park").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE).Press(gamepad, GamepadElement.DPadUp);
        game.GoTo(SceneLoader.MAP_SCENE).Play(0.1f);
        Assert.Equal("Park", NavigatableBase.currentElement!.Object.Name);

        game.Press(gamepad, GamepadElement.DPadLeft);
        Assert.Equal("Park", NavigatableBase.currentElement.Object.Name);

        game.Press(gamepad, GamepadElement.DPadDown).Press(gamepad, GamepadElement.DPadDown);
        Assert.Equal("Map_Set_Up", NavigatableBase.currentElement.Object.Name);
        Assert.Equal(GetPlace("Park"), UIManager.GetScreen<MapUIManager>().ShownPlace);
    }

    [Theory]
    [InlineData("Park", GamepadElement.DPadRight, "MarketSquare")]
    [InlineData("MarketSquare", GamepadElement.DPadRight, "Harbour")]
    [InlineData("Harbour", GamepadElement.DPadLeft, "MarketSquare")]
    [InlineData("MarketSquare", GamepadElement.DPadLeft, "Park")]
    [InlineData("University", GamepadElement.DPadDown, "Park")]
    [InlineData("OldTheatre", GamepadElement.DPadDown, "Harbour")]
    public void A_direction_leads_to_the_neighbouring_place(string from, GamepadElement direction, string to)
    {
        using var gamepad = new SimulatedGamepad();
        for (int day = 0; day < 4; day++) GameState.FinishDay();
        Unlock("Park", "University", "OldTheatre");
        game.Press(gamepad, GamepadElement.DPadUp);
        GameHost.Find<LocationButton>(from).Navigatable.SetSelected();
        game.Play(0.05f).Press(gamepad, direction);
        Assert.Equal(to, NavigatableBase.currentElement!.Object.Name);
    }

    [Theory]
    [InlineData(GamepadElement.DPadLeft)]
    [InlineData(GamepadElement.DPadRight)]
    public void A_direction_in_which_every_place_is_locked_leads_nowhere(GamepadElement direction)
    {
        using var gamepad = new SimulatedGamepad();
        game.Press(gamepad, GamepadElement.DPadUp);
        GameHost.Find<LocationButton>("MarketSquare").Navigatable.SetSelected();
        game.Play(0.05f).Press(gamepad, direction);
        Assert.Equal("MarketSquare", NavigatableBase.currentElement!.Object.Name);
    }

    [Fact]
    public void The_tooltip_mode_tells_a_gamepad_that_a_place_is_locked()
    {
        using var gamepad = new SimulatedGamepad();
        game.Press(gamepad, GamepadElement.DPadUp).Press(gamepad, GamepadElement.Back);
        var way = GameHost.Find<LocationButton>("Harbour").GetViewportBounds().Centre
            - TooltipControllerCursor.Instance!.ViewportPosition;
        way = Vector2.Normalize(way * Screen.Size);
        gamepad.SetAxis(GamepadElement.LeftStickX, way.X);
        gamepad.SetAxis(GamepadElement.LeftStickY, way.Y);
        game.Until(static () => UIManager.GetScreen<MapUIManager>().ShownPlace == GetPlace("Harbour"));
        gamepad.SetAxis(GamepadElement.LeftStickX, 0);
        gamepad.SetAxis(GamepadElement.LeftStickY, 0);
        game.Play(0.2f);
        Assert.Contains(World.GetAll<Label>(activeOnly: true), static label => label.ShownText == "Not open yet");

        game.Press(gamepad, GamepadElement.Back);
        Assert.Equal(GetPlace("MarketSquare"), UIManager.GetScreen<MapUIManager>().ShownPlace);
    }

    [Theory]
    [InlineData(false, "Harbour")]
    [InlineData(true, "Harbour")]
    [InlineData(false, "Harbour Park")]
    [InlineData(true, "Harbour Park University")]
    [InlineData(true, "Harbour Park OldTheatre")]
    [InlineData(false, "Harbour Park University OldTheatre")]
    [InlineData(true, "Harbour Park University OldTheatre Wrenfold")]
    public void Directions_lead_from_every_button_to_every_other_and_confirm_chooses(bool isGamepad, string places)
    {
        using var gamepad = new SimulatedGamepad();
        (Key Key, GamepadElement Button)[] directions =
        [
            (Key.Left, GamepadElement.DPadLeft), (Key.Right, GamepadElement.DPadRight),
            (Key.Up, GamepadElement.DPadUp), (Key.Down, GamepadElement.DPadDown),
        ];
        for (int day = 0; day < 4; day++) GameState.FinishDay();
        Unlock(places.Split(' '));
        Press(directions[0]);

        string[] buttons =
            [.. places.Split(' '), "MarketSquare", "Map_Set_Up", "PlacePage", "Paper", "Journal", "Escape"];
        var neighbours = buttons.ToDictionary(static name => name, name => directions.Select(Step(name)).ToList());
        foreach (string start in buttons)
        {
            List<string> reached = [start];
            for (int i = 0; i < reached.Count; i++) reached.AddRange([.. neighbours[reached[i]].Except(reached)]);
            Assert.Equal(buttons.Order(), reached.Order());
        }

        Focus("Harbour");
        Press((Key.Enter, GamepadElement.South));
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.Equal("location_Harbour", GameState.Instance.selectedLocation);

        void Press((Key Key, GamepadElement Button) input)
        {
            if (isGamepad) game.Press(gamepad, input.Button);
            else game.Press(input.Key);
        }

        void Focus(string name)
        {
            GameHost.Find<UIObject>(name).Get<NavigatableElement>()!.SetSelected();
            game.Play(0.05f);
        }

        Func<(Key, GamepadElement), string> Step(string from) => direction =>
        {
            Focus(from);
            Press(direction);
            return NavigatableBase.currentElement!.Object.Name;
        };
    }

    [Theory]
    [InlineData("en", "The Fold")]
    [InlineData("de", "Der Falz")]
    public void Nothing_on_the_map_names_Wrenfold_until_it_is_open(string language, string disguise)
    {
        var switching = LocalizationManager.Setup(language);
        var place = GetPlace("Wrenfold");
        game.Until(() => switching.IsCompleted);
        Unlock("Wrenfold");
        game.Hover("Wrenfold").Play(1.5f);
        Assert.Equal(2, GetShownTexts().Count(text => text == disguise));
        Assert.DoesNotContain(GetShownTexts(), static text => text.Contains("Wrenfold"));
        Assert.Equal(disguise, place.GetTooltipData().H1);
        Assert.Same((Picture)"icons/question", place.GetSprite());

        game.Click("Wrenfold").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.DoesNotContain(GetShownTexts(), static text => text.Contains("Wrenfold"));

        SimulatedInput.MoveMouseTo(Vector2.Zero);
        GameState.SetBool("$wrenfoldOpen", true);
        game.GoTo(SceneLoader.MAP_SCENE).Play(0.5f).ConfirmPopUps();
        Assert.Equal(2, GetShownTexts().Count(static text => text == "Wrenfold"));
        Assert.Same((Picture)"icons/place-wrenfold", place.GetSprite());

        static IEnumerable<string> GetShownTexts() =>
            World.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText);
    }

    [Fact]
    public void A_place_can_have_another_name_on_its_button_than_elsewhere()
    {
        GetPlace("Park").mapDisplayName = "Map_Set_Up";
        Unlock("Park");
        game.Hover("Park").Play(0.5f);
        Assert.Equal("Map_Set_Up".Localize(), GameHost.Find<LocationButton>("Park").Caption.ShownText);
        Assert.Equal("Park", GetPlace("Park").GetName());
    }

    [Theory]
    [InlineData("en", 1280, 720)]
    [InlineData("de", 1280, 720)]
    [InlineData("de", 1024, 768)]
    [InlineData("de", 2560, 720)]
    [InlineData("de", 3440, 720)]
    public void No_button_is_covered_and_the_details_fit_their_panel(string language, int width, int height)
    {
        SimulatedInput.ResizeWindow(new(width, height));
        var switching = LocalizationManager.Setup(language);
        game.Until(() => switching.IsCompleted);
        WakeOn("LongNight");                    // a feast everywhere, which makes every button wider
        Unlock([.. GameScenes.Places]);

        var details = World.Get<PlaceDetails>()!;
        var buttons = World.GetAll<LocationButton>();
        Assert.Equal(GameScenes.Places.Count(), buttons.Count);
        foreach (var button in buttons)
        {
            game.Hover(button.Name).Play(0.5f);
            var overlaps =
                from one in buttons
                from other in buttons.Where(other => other != button).Append<UIObject>(details)
                where one != other && one.GetViewportBounds().Overlaps(other.GetViewportBounds())
                let names = new[] { one.Name, other == details ? "the panel at the bottom" : other.Name }
                select string.Join(" and ", names.Order(StringComparer.Ordinal));
            Assert.True(!overlaps.Any(), $"""
                On the map of a {width} x {height} screen, in the language '{language}', these overlap:
                {string.Join('\n', overlaps.Distinct())}
                Move the 'marker' of one of them in content/models/map.txt.
                """);

            float rightEdge = details.GetAll<UIObject>(activeOnly: true).Max(GetRightEdge);
            Assert.Equal(GetRightEdge(details), rightEdge, 0.0001f);
        }

        static float GetRightEdge(UIObject element) => element.GetViewportBounds().Right;
    }

    [Fact]
    public void The_details_of_a_place_show_the_weather_that_a_tester_sets()
    {
        game.Hover(World.GetAll<LocationButton>()[0].Name).Play(0.5f);
        foreach (string name in (string[])["Storm", "Sunny"])
        {
            var weather = CMSManager.Get<WeatherConfig>($"weather_{name}");
            WeatherManager.SetWeatherTo(weather);
            Assert.Contains(
                World.Get<PlaceDetails>()!.GetAll<Image>(activeOnly: true),
                image => image.Picture == weather.weather.ToSprite());
        }
    }

    /// <summary>
    /// Defines a place that comes before others with its scene, and returns the toggle that locks it.
    /// </summary>
    ScriptableToggle AddFair(string scene)
    {
        var isOver = new ScriptableToggle { name = "toggle_FairIsOver" };
        var usual = GetPlace(scene);
        var fair = new LocationTemplate
        {
            name = "location_Fair", scene = scene, title = usual.title, _sprite = usual._sprite, priority = 2,
            lockedConditional = isOver,
        };
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, fair]);
        fair.Setup();
        game.GoTo(SceneLoader.MAP_SCENE).Play(0.5f);
        return isOver;
    }

    /// <summary>Returns to the map on the morning of a feast.</summary>
    ScheduledEvent WakeOn(string name)
    {
        var feast = CMSManager.Get<ScheduledEvent>($"day_{name}");
        while (!feast.OccursOnDate(Date.Today)) Date.Today.Add(1);
        game.GoTo(SceneLoader.MAP_SCENE).Play(0.5f).ConfirmPopUps();
        return feast;
    }

    void Unlock(params string[] places)
    {
        foreach (string place in places) GetPlace(place).Unlock();
        game.Play(0.1f).ConfirmPopUps();
    }

    static LocationTemplate GetPlace(string name) => CMSManager.Get<LocationTemplate>($"location_{name}");

    static string Describe(LocationButton button) => button.Name
        + (button.Interactable ? "" : " (locked)")
        + (button.GetInChildren<NewBadge>()!.Active ? " (new)" : "");
}
