using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Game.LocationStateType;

namespace Game.Tests;

public sealed class LocationDayTests
{
    static LocationTemplate Harbour => CMSManager.Get<LocationTemplate>("location_Harbour");

    static int Money => Inventory.Instance.money;

    [Fact]
    public void An_effect_takes_a_percentage_off_the_fee_and_says_so()
    {
        using var game = new GameHost().UntilIn("MainMenu");
        Assert.Equal(10, Harbour.GetPriceOfAttendance());

        var discount = CMSManager.Get<BoostableProperty>("property_TravelCostDiscount");
        discount.AddBoost(new(40, new GameplayEffect(), discount));
        Assert.Equal(6, Harbour.GetPriceOfAttendance());
        Assert.Equal("The pitch costs 40% less", discount.DescribeSingleEffect(40));
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("touch")]
    [InlineData("keyboard")]
    [InlineData("gamepad")]
    public void A_new_run_begins_at_the_doors_and_its_first_day_can_be_played_with_one_device(string device)
    {
        using var game = new GameHost { BeginsAtFirstPlace = true };
        using var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("MarketSquare").UntilPhase(OpeningPhase).Play(0.5f);
        if (device is "keyboard") game.Press(Key.Left);
        if (device is "gamepad") game.Press(gamepad, GamepadElement.DPadLeft);

        Use("Open_left");
        Assert.False(BookShop.Instance!.Open);
        Use("Open_right");
        Assert.True(BookShop.Instance.Open);

        game.UntilPhase(ClosingPhase).Play(BookShop.Instance.delayBeforeClosing + 0.5f);
        if (device is "gamepad") Assert.Equal("Close_left", NavigatableBase.currentElement!.Object.Name);
        Use("Close_left");
        Use("Close_right");

        game.UntilPhase(OutroPhase).Play(0.2f);
        Use("Day_Turn_Page");
        Assert.True(Location.IsOnLocation);
        Assert.Equal($"+{Money - 20}", GameHost.Find<Label>("Takings").ShownText);
        Assert.DoesNotContain(World.GetAll<Label>(activeOnly: true), static label => label.Name == "Gain");

        Use("Day_Turn_Page");
        game.UntilIn("Map");
        Assert.Equal((1, "Map"), (Date.DaysSinceStart, GameSave.Instance!.startScene));
        Assert.Equal("Market Square", StatisticsData.GetLocationVisitedLocalized(-1));

        void Use(string name)
        {
            if (device is "keyboard") game.Press(Key.Enter);
            else if (device is "gamepad") game.Press(gamepad, GamepadElement.South);
            else if (device is "touch") Tap(game, GetPointOn(name));
            else Click(game, GetPointOn(name));

            game.Play(0.3f);
        }
    }

    [Fact]
    public void A_gamepad_that_takes_over_from_the_mouse_begins_at_the_left_door()
    {
        using var gamepad = new SimulatedGamepad();
        using var game = StartAtHarbour(money: 50);
        game.Click("Open_right").Click("Open_left");
        SimulatedInput.MoveMouseTo(Vector2.Zero);           // where no visitor walks under it
        game.UntilPhase(ClosingPhase).Play(BookShop.Instance!.delayBeforeClosing + 0.5f);
        game.Press(gamepad, GamepadElement.DPadUp);
        Assert.Equal("Close_left", NavigatableBase.currentElement!.Object.Name);
    }

    [Fact]
    public void The_notice_about_the_doors_uses_those_that_wait_and_the_view_returns_to_them_in_the_evening()
    {
        using var game = StartAtHarbour(money: 50);
        game.Click("Open_right").Click("DoorNotice");
        Assert.True(BookShop.Instance!.Open);

        var camera = DragableCamera.Instance!;
        camera.SetTargetPosition(camera.StartPoint + 100 * camera.Object.Right);
        game.Play(3);
        Assert.True(Vector3.Distance(camera.StartPoint, camera.Object.Position) > 1);

        game.UntilPhase(ClosingPhase).Click("DoorNotice").Play(BookShop.Instance.delayBeforeClosing + 0.5f);
        Assert.True(BookShop.Instance.Open, "the doors were closed on the last visitor");
        Assert.InRange(Vector3.Distance(camera.StartPoint, camera.Object.Position), 0, 0.1f);

        game.Click("DoorNotice");
        Assert.False(BookShop.Instance.Open);
    }

    [Fact]
    public void Content_can_send_the_view_back_to_the_shop()
    {
        using var game = StartAtHarbour(money: 50);
        var camera = DragableCamera.Instance!;
        camera.SetTargetPosition(camera.StartPoint + 100 * camera.Object.Right);
        game.Play(3);
        Assert.True(Vector3.Distance(camera.StartPoint, camera.Object.Position) > 1);

        ScriptableEvent.TryInvoke("event_RequestMoveCameraToBookshop");
        game.Play(3);
        Assert.InRange(Vector3.Distance(camera.StartPoint, camera.Object.Position), 0, 0.1f);
    }

    [Fact]
    public void A_toggle_is_on_until_the_day_is_finished()
    {
        using var game = StartAtHarbour(money: 50);
        List<bool> states = [];
        CMSManager.Get<ScriptableToggle>("toggle_IsOnLocation").SubscribeAndFire(states.Add);
        Location.Current!.FinishDay();
        game.UntilIn("Map");
        Assert.Equal([true, false], states);
    }

    [Fact]
    public void The_prompts_for_the_view_show_on_the_first_two_mornings_and_uncover_the_name_of_the_place_by_noon()
    {
        using var game = new GameHost().UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        OpenShop();
        Assert.True(HasPrompts());

        game.Until(static () => Location.Current!.locationTime.PassedTimePercent > LocationTime.NOON_BORDER);
        Assert.False(HasPrompts());

        game.CloseShop().TurnPage();
        OpenShop();
        Assert.True(HasPrompts());

        game.CloseShop().TurnPage();
        OpenShop();
        Assert.False(HasPrompts());

        void OpenShop() => game.GoTo("MarketSquare").OpenShop().Play(1);

        static bool HasPrompts() =>
            World.GetAll<UIObject>(activeOnly: true).Any(static element => element.Name == "ViewPrompts");
    }

    [Fact]
    public void A_fee_may_leave_a_debt_until_the_evening_and_a_day_finished_twice_counts_once()
    {
        using var game = StartAtHarbour(money: 5);
        Assert.Equal((-5, 10), (Money, DayData.Today.MoneySpent));

        var day = Location.Current!;
        int today = Date.DaysSinceStart;
        day.FinishDay();
        day.FinishDay();
        game.UntilIn("Map").Play(1);

        Assert.Equal(0, Money);         // the debt is on the slate
        Assert.Equal((today + 1, 1), (Date.DaysSinceStart, Harbour.GetData().daysAtLocation));
        Assert.Null(Location.Template);
    }

    [Theory]
    [InlineData(OpeningPhase)]
    [InlineData(VisitorPhase)]
    public void Whoever_leaves_before_the_last_visitor_begins_the_day_again(LocationStateType phase)
    {
        using var game = StartAtHarbour(money: 50);
        var morning = (Date.DaysSinceStart, Money: 50, Books: Inventory.Instance.TotalBooks());
        if (phase is VisitorPhase) game.OpenShop().Play(60);

        Leave(game);
        game.UntilIn("Map");
        Assert.Equal(morning, (Date.DaysSinceStart, Money, Inventory.Instance.TotalBooks()));
        Assert.Equal(0, StatisticsData.Instance.days.Sum(static day => day.GetBooksSold(Genre.All)));

        game.GoTo("Harbour").OpenShop().UntilPhase(VisitorPhase);
    }

    [Theory]
    [InlineData(ClosingPhase)]
    [InlineData(OutroPhase)]
    public void Whoever_leaves_after_the_last_visitor_comes_back_to_the_same_evening(LocationStateType phase)
    {
        using var game = StartAtHarbour(money: 50).OpenShop();
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Storm"));
        int logStart = LogReceiver.GetLog().Length;
        if (phase is OutroPhase) game.CloseShop();
        game.UntilPhase(phase).Play(0.5f);
        var evening = (Date.DaysSinceStart, Money, Books: Inventory.Instance.TotalBooks());
        int sold = DayData.Today.GetBooksSold(Genre.All);

        Leave(game);
        game.UntilIn("Harbour").Play(1);
        Assert.Equal(Weather.Storm, WeatherManager.todaysWeather);
        Assert.Equal(phase is ClosingPhase, BookShop.Instance!.Open);
        Assert.Equal(phase is ClosingPhase, World.GetAll<SlotDisplay>().TrueForAll(static display => display.Object.Active));
        Assert.Equal(evening, (Date.DaysSinceStart, Money, Inventory.Instance.TotalBooks()));
        Assert.Equal(AppearTime.Last, AppearTimeUtility.GetCurrentTime());

        if (phase is ClosingPhase) game.CloseShop().Play(1);
        game.Click("Day_Turn_Page");
        Assert.Equal($"+{Money - 40}", GameHost.Find<Label>("Takings").ShownText);
        game.Click("Day_Turn_Page").UntilIn("Map");
        Assert.Equal(
            (evening.DaysSinceStart + 1, evening.Money, evening.Books),
            (Date.DaysSinceStart, Money, Inventory.Instance.TotalBooks()));
        Assert.Equal(1, Harbour.GetData().daysAtLocation);
        Assert.Equal(sold, StatisticsData.Instance.days.Sum(static day => day.GetBooksSold(Genre.All)));
        Assert.DoesNotMatch("(?m)^(Error|Exception): ", TestLog.GetLinesSince(logStart));

        game.GoTo("Harbour").OpenShop().UntilPhase(VisitorPhase);
    }

    [Fact]
    public void An_evening_goes_on_at_its_place_even_if_a_better_one_shares_the_scene_by_then()
    {
        using var game = StartAtHarbour(money: 50).OpenShop().UntilPhase(ClosingPhase);
        int money = Money;
        var better = new LocationTemplate { name = "better", scene = "Harbour", priority = 2 };
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, better]);
        better.Unlock();

        game.GoTo("Harbour");
        Assert.Equal((Harbour, ClosingPhase, money), (Location.Template, Location.Current!.currentState, Money));
    }

    [Fact]
    public void Conditions_know_that_the_player_comes_back_to_an_evening_before_its_place_fades_in()
    {
        using var game = StartAtHarbour(money: 50).OpenShop().UntilPhase(ClosingPhase);
        Conditional isEvening = new() { condition = new LocationStateCondition { locationState = ClosingPhase } };
        isEvening.Setup();

        _ = SceneLoader.LoadScene("Harbour");
        game.Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn);
        Assert.True(isEvening.Evaluate());
    }

    [Theory]
    [InlineData("Harbour")]
    [InlineData("MarketSquare")]
    public void An_evening_whose_place_no_longer_exists_can_be_ended_wherever_the_shop_is(string scene)
    {
        using var game = StartAtHarbour(money: 50).OpenShop().UntilPhase(ClosingPhase);
        var evening = (Date.DaysSinceStart, Money);
        DayData.Today.LocationsVisited.Clear();         // as loading does to a place that is gone

        game.GoTo(scene).CloseShop().TurnPage();
        Assert.Equal((evening.DaysSinceStart + 1, evening.Money), (Date.DaysSinceStart, Money));
    }

    [Fact]
    public void What_counts_once_a_day_does_not_count_again_for_a_player_who_comes_back_to_the_evening()
    {
        using var game = StartAtHarbour(money: 50);
        GameState.SetBool("Tutorial", false);               // or else leaving would not save the greeting
        CMSManager.Get<Challenge>("challenge_AudienceWithTheGoose").SetActive();
        game.OpenShop().UntilPhase(ClosingPhase).Play(0.5f);

        CMSManager.Get<ScriptableEvent>("event_GooseGreeted").Invoke();
        Leave(game);
        game.UntilIn("Harbour").Play(0.5f);
        CMSManager.Get<ScriptableEvent>("event_GooseGreeted").Invoke();
        Assert.Equal(1, GameState.GetInt("$gooseDays"));
    }

    [Fact]
    public void A_challenge_of_a_place_counts_a_day_once_for_a_player_who_comes_back_to_its_evening()
    {
        using var game = StartAtHarbour(money: 50).OpenShop().UntilPhase(ClosingPhase);
        var progress = new ChallengeProgressTriggerCondition
        {
            id = "Days", total = 3, triggerMechanism = new When { when = new OnConditional() },
        };
        var challenge = new Challenge
        {
            name = "challenge_Days", title = "", location = Harbour, challengeProgressProvider = progress,
        };
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, challenge]);
        challenge.SetActive();
        challenge.StopTesting();                        // as leaving the game does

        game.GoTo("Harbour");
        Assert.Equal((true, 1), (challenge.IsTesting, challenge.Progress));
    }

    [Fact]
    public void An_evening_dialogue_that_was_cut_short_begins_again_so_that_its_gifts_come_once()
    {
        using var game = StartAtHarbour(money: 50).OpenShop().UntilPhase(ClosingPhase);
        var evening = (Date.DaysSinceStart, Money, Books: Inventory.Instance.TotalBooks());

        var scripts = ("gift.txt", "node Gift\nAddMoney 100\nAda: Here.\nAddGenre Crime 5");
        DialogManager.Instance!.dialogueRunner.Project =
            DialogueCompiler.Compile([scripts], new(GameDefinition.Current.Assemblies));
        DialogManager.StartDialog(new DialogSnippet { name = "snippet_Gift" });
        game.Play(0.5f);
        Assert.True(DialogManager.IsDialogRunning && Money == evening.Money + 100);

        Leave(game);
        game.UntilIn("Harbour");
        Assert.Equal(evening, (Date.DaysSinceStart, Money, Inventory.Instance.TotalBooks()));
    }

    [Theory]
    [InlineData(GameEnding.LeftForMenu)]
    [InlineData(GameEnding.WindowClosed)]
    [InlineData(GameEnding.Killed)]
    public void What_the_evening_has_to_say_is_said_to_a_player_who_left_before_it(GameEnding ending)
    {
        using var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true }.UntilIn("MainMenu");
        using var mouse = new MousePlayer(game);
        var player = new StoryPlayer(game, mouse, new(1));
        var scene = CMSManager.Get<DialogSnippet>("snippet_Isolde_Gaps");
        game.Click("Slot_1").UntilIn("MarketSquare");
        player.PlayUntil(static () => Location.Current?.currentState is ClosingPhase);
        game.Play(5);
        Assert.False(scene.HasOccured);

        game.Restart(ending).Click("Slot_1").UntilIn("MarketSquare");
        player.PlayUntil(static () => Location.Current?.currentState is OutroPhase);
        Assert.True(CMSManager.Get<DialogSnippet>("snippet_Isolde_Gaps").HasOccured);
    }

    [Fact]
    public void Quitting_while_the_finished_day_fades_out_saves_the_next_morning()
    {
        using var game = StartAtHarbour(money: 50);
        int today = Date.DaysSinceStart;
        Location.Current!.FinishDay();
        GameInitializerManaged.SaveAndReset();

        game.Until(static () => GameResetter.isReloading).UntilIn("MainMenu");
        Assert.Equal((today + 1, 40), (Date.DaysSinceStart, Money));
    }

    [Fact]
    public void A_day_without_any_phase_content_ends_by_itself()
    {
        using var game = new GameHost().UntilIn("MainMenu");
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets.Where(static asset => asset is not LocationState)]);

        _ = SceneLoader.LoadScene("MarketSquare");
        game.UntilIn("Map");
        Assert.Equal(1, Date.DaysSinceStart);
    }

    [Fact]
    public void The_cancel_button_of_a_gamepad_sends_the_view_back_to_the_shop()
    {
        using var game = StartAtHarbour(money: 50);
        using var gamepad = new SimulatedGamepad();
        var start = MainCamera.transform!.Position;

        game.Press(gamepad, GamepadElement.DPadLeft);
        gamepad.SetAxis(GamepadElement.RightStickX, 1);
        game.Play(1);
        gamepad.SetAxis(GamepadElement.RightStickX, 0);
        Assert.True(Vector3.Distance(start, MainCamera.transform.Position) > 0.5f);

        game.Press(gamepad, GamepadElement.East).Play(3);
        Assert.True(Vector3.Distance(start, MainCamera.transform.Position) < 0.05f);
    }

    [Fact]
    public void Frames_allocate_nothing_while_the_doors_or_the_sums_wait()
    {
        using var game = StartAtHarbour(money: 50).Play(1);
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 20));

        game.OpenShop().CloseShop().Until(static () => World.GetAll<Visitor>().Count == 0).Play(5);
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 20));
    }

    [Fact]
    public void The_main_menu_shows_every_place_in_turn_but_Wrenfold_only_once_the_wagon_is_home()
    {
        using var game = new GameHost().UntilIn("MainMenu");
        Assert.Equal(GameScenes.Places.Except(["Wrenfold"]).Order(), GetBackdrops());

        GameState.SetBool("$wagonHome", true);
        Assert.Equal(GameScenes.Places.Order(), GetBackdrops());

        static string[] GetBackdrops() => [.. Enumerable.Range(0, 100).Select(ShowNextDay).Distinct().Order()];

        static string ShowNextDay(int _)
        {
            Date.Today.AdvanceByOne();
            return GameScenes.PlaceOfToday;
        }
    }

    /// <summary>Starts a run, saves it on the map on its fifth morning, and drives to the harbour.</summary>
    static GameHost StartAtHarbour(int money)
    {
        var game = new GameHost().UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        Inventory.Instance.money.Set(money);
        var saving = GameState.SetDateTo(new(Date.StartDate.TotalDays + 4));
        return game.Until(() => saving.IsCompleted).GoTo("Harbour").UntilPhase(OpeningPhase);
    }

    /// <summary>Leaves the day by the escape menu, and goes on with the run from the main menu.</summary>
    static void Leave(GameHost game)
    {
        game.Press(Key.Escape).Play(0.5f).Click("Menu_To_Menu").Until(static () => GameResetter.isReloading);
        game.UntilIn("MainMenu").Click("Slot_1");
    }

    /// <summary>Returns a pixel on a button or, for a door, on the door itself well above its button.</summary>
    static Vector2 GetPointOn(string name)
    {
        if (World.GetAll<BoxCollider>(activeOnly: true).Find(collider => collider.Object.Name == name) is { } door)
            return MainCamera.camera!.ToViewport(door.Object.Position + 0.9f * Vector3.UnitY).AsVector2() * Screen.Size;

        var button = GameHost.Find<UIObject>(name);
        return button.Canvas!.CanvasToScreen(button.LocalToCanvas(button.Rectangle.Centre));
    }

    static void Click(GameHost game, Vector2 pixel)
    {
        SimulatedInput.MoveMouseTo(pixel);
        game.Play(0.05f);
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.05f);
        SimulatedInput.Release(PointerButton.Left);
    }

    /// <summary>Sends a finger's events together with those of the mouse that the system makes of them.</summary>
    static void Tap(GameHost game, Vector2 pixel)
    {
        SimulatedInput.Touch(1, pixel, TouchPhase.Began);
        SimulatedInput.MoveMouseTo(pixel);
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.05f);
        SimulatedInput.Release(PointerButton.Left);
        SimulatedInput.Touch(1, pixel, TouchPhase.Ended);
    }
}
