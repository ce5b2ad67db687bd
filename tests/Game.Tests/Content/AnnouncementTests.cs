using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays a day, and hears what content hears of it.</summary>
public sealed class AnnouncementTests : StockingTest
{
    /// <summary>The events that the game itself never raises, because dialogues and effects do.</summary>
    static readonly string[] raisedByContent = ["event_FadeToBlack", "event_GooseGreeted"];

    readonly HashSet<string> heard = [];

    [Fact]
    public void Every_event_of_the_designers_page_happens_on_a_day_that_is_played()
    {
        var events = CMSManager.AllAssets.OfType<ScriptableEvent>().ToList();
        foreach (var announced in events) announced.AddListener(() => heard.Add(announced.name));

        StockShelves();
        FurnishShop();
        ReadJournal();
        KeepShop();

        var silent = events.Select(static announced => announced.name).Except(heard);
        Assert.Equal(raisedByContent, silent.Order());
    }

    void StockShelves()
    {
        game.Click(PointAt(0)).Click(PointAt(0), PointerButton.Right);
        TestShop.Store((Genre.Kids, 1));
        game.Click(PointAt(1));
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
        journal.Close();
    }

    void KeepShop()
    {
        TestCrowd.Invite(count: 6);
        TestCrowd.CancelDialogues();
        game.GoTo("MarketSquare").OpenShop().Play(2).AskForAdvice("visitor_Gardener").Play(1);
        World.Get<ShelvesView>()!.MoveNext();
        game.Play(1).Click(Player.ShownPositions[0]);
        RecommendationManager.Instance!.Abort();
        RecommendationManager.Instance.Close();
        foreach (var genre in GenreUtility.All) Inventory.Instance.SellBook(genre, 1, out _);

        using var gamepad = new SimulatedGamepad();
        game.Play(1).Press(gamepad, GamepadElement.East).Play(1).Press(gamepad, GamepadElement.East);
        game.Until(() => heard.Contains("event_Evening"));
        ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
        game.CloseShop();
    }
}
