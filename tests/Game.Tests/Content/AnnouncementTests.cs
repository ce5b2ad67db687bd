using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays a day, and hears what content hears of it.</summary>
public sealed class AnnouncementTests : StockingTest
{
    /// <summary>The events that the game itself never raises, because dialogues and effects do.</summary>
    static readonly string[] raisedByContent = ["event_FadeToBlack", "event_GooseGreeted"];

    /// <summary>The toggles of dialogues and of developers, which the day has none of.</summary>
    static readonly string[] notOnThisDay =
    [
        "toggle_DebugUI", "toggle_DialogShop Open Closed", "toggle_IsDialogBoxOpen",
        "toggle_IsMainDialogBlocking True False", "toggle_LocationUI Show Hide", "toggle_Show FPS",
    ];

    readonly HashSet<string> heard = [];

    [Fact]
    public void Every_event_and_toggle_of_the_designers_page_happens_on_a_day_that_is_played()
    {
        var toggles = CMSManager.AllAssets.OfType<ScriptableToggle>().ToList();
        foreach (var toggle in toggles) toggle.SubscribeAndFire(isOn => Hear(toggle, isOn));
        var events = CMSManager.AllAssets.OfType<ScriptableEvent>().ToList();
        foreach (var announced in events) announced.AddListener(() => heard.Add(announced.name));

        ReadPaper();
        StockShelves();
        FurnishShop();
        ReadJournal();
        ReportProblem();
        ChangeSettings();
        KeepShop();

        var silent = events.Select(static announced => announced.name).Except(heard);
        Assert.Equal(raisedByContent, silent.Order());
        Assert.Equal(notOnThisDay, toggles.Select(static toggle => toggle.name).Except(heard).Order());
    }

    void Hear(ScriptableToggle toggle, bool isOn)
    {
        if (isOn) heard.Add(toggle.name);
    }

    void ReadPaper()
    {
        _ = GameState.SetDateTo(new(Date.StartDate.TotalDays + 3));         // the first days have no paper
        game.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Inventory.Instance.money.Set(10_000);
        game.Click("Paper").Play(1).Click("Box1").Play(0.5f).Click("Continue").Press(Key.Enter).Play(1);
        game.Press(Key.Escape).Play(1);
        CMSManager.Get<PurchasableBookBooster>("offer_TravelTen").GiftInstance();
        game.Play(1).ConfirmPopUps();
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);
    }

    void StockShelves()
    {
        TestShop.Store((Genre.Crime, 30), (Genre.Drama, 3), (Genre.Kids, 30));
        game.Click(PointAt(0)).Click(PointAt(0), PointerButton.Right);
        TestShop.Store((Genre.Kids, 1));
        game.Click(PointAt(1));
        game.Tap(PointAt(2));
        TestShop.Fill();
    }

    void FurnishShop()
    {
        var teapot = CMSManager.Get<EquipableItem>("item_Teapot");
        teapot.AddToOwnedSilent();
        Enter(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);

        var slot = World.GetAll<SlotDisplay>().Find(static display => display.slotReference.name == "slot_Top1")!;
        var place = slot.Object.Get<NavigatableElement>()!.GetViewportRect().Centre * Screen.Size;
        game.Click("item_Teapot").Click(place).Play(1).Click(place, PointerButton.Right);
    }

    void ReadJournal()
    {
        var journal = UIManager.GetScreen<JournalUIManager>();
        journal.Open();
        game.Play(1);
        journal.OpenNextPage();
        journal.OpenNextPage();         // too soon
        journal.Close();
    }

    void ReportProblem()
    {
        var screen = UIManager.GetScreen<BugReportScreen>();
        screen.Open();
        game.Play(1);
        GameHost.Find<PaperTextField>("Title").Value = "Rain";
        GameHost.Find<PaperTextField>("Description").Value = "It rains on the books.";
        var sending = screen.GetInChildren<SendPlayerReport>()!.Send();
        game.Until(() => sending.IsCompleted);
        screen.Close();
        UIManager.GetScreen<EscapeMenu>().Close();
        game.Play(1).ConfirmPopUps();
    }

    void ChangeSettings()
    {
        ColorSettingSliderManager.Instance!.EditGenreColor(Genre.Crime);
        ColorSettingSliderManager.Instance.Hide();
        var switching = LocalizationManager.Setup("de");
        game.Until(() => switching.IsCompleted);
    }

    void KeepShop()
    {
        TestCrowd.Invite(count: 6);
        TestCrowd.CancelDialogues();
        RecommendationRequestManager.Instance.mayShowRecommendation = (Condition)true;
        game.GoTo("MarketSquare").OpenShop().Play(2).AskForAdvice("visitor_Gardener").Play(1);
        World.GetAll<Tooltip>(activeOnly: true)[0].ShowTooltipImmediate();
        World.Get<ShelvesView>()!.MoveNext();
        game.Play(1).Click(Player.ShownPositions[0]);
        RecommendationManager.Instance!.Abort();
        RecommendationManager.Instance.Close();
        foreach (var genre in GenreUtility.All) Inventory.Instance.SellBook(genre, 1, out _);

        using var gamepad = new SimulatedGamepad();
        game.Play(1).Press(gamepad, GamepadElement.East).Play(1).Press(gamepad, GamepadElement.East);
        game.Play(1).Press(gamepad, GamepadElement.Back).Play(1).Press(gamepad, GamepadElement.Back);
        game.Until(() => heard.Contains("event_Evening"));
        ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
        game.CloseShop();
    }
}
