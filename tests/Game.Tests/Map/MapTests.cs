using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests which places the map offers and how one is chosen, on the first morning of the real game.</summary>
public sealed class MapTests : IDisposable
{
    readonly GameHost game = new();

    public MapTests() =>
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);

    static string[] Offered => [.. World.GetAll<LocationButton>(activeOnly: true).Select(Describe).Order()];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Buttons_follow_unlocking_and_the_lock_while_the_map_is_open()
    {
        Assert.Equal(["Harbour (locked)", "MarketSquare"], Offered);

        GetPlace("Park").Unlock();
        for (int day = 0; day < 4; day++) GameState.FinishDay();
        game.Play(0.1f);
        Assert.Equal(["Harbour", "MarketSquare", "Park (new)"], Offered);
    }

    [Fact]
    public void A_locked_place_tells_about_itself_but_cannot_be_chosen()
    {
        game.Click("Harbour").Play(1);
        Assert.Equal(GetPlace("Harbour"), UIManager.mapUIManager.ShownPlace);
        Assert.True(SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));
    }

    [Fact]
    public void A_place_can_be_chosen_without_the_money_for_its_fee_and_is_remembered_on_the_way_back()
    {
        Inventory.Instance.money.Set(0);
        GetPlace("OldTheatre").Unlock();
        game.Play(0.1f).Hover("OldTheatre").Click("Map_Set_Up").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.Equal("location_OldTheatre", GameState.Instance.selectedLocation);

        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.Equal(GetPlace("OldTheatre"), UIManager.mapUIManager.ShownPlace);
    }

    [Fact]
    public void The_first_tap_on_another_place_shows_its_details_and_the_second_chooses_it()
    {
        GetPlace("Park").Unlock();
        game.Play(0.1f).Tap("Park").Play(1);
        Assert.Equal(GetPlace("Park"), UIManager.mapUIManager.ShownPlace);
        Assert.True(SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));

        game.Tap("Park").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void No_button_is_covered_by_another_or_by_the_details(string language)
    {
        var switching = LocalizationManager.Setup(language);
        foreach (var place in LocationTemplate.All) place.Unlock();
        game.Until(() => switching.IsCompleted).Play(0.1f);

        var buttons = World.GetAll<LocationButton>();
        Assert.Equal(LocationTemplate.All.Count(), buttons.Count);
        foreach (var button in buttons)
        {
            game.Hover(button.Name).Play(0.5f);
            UIObject[] others = [.. buttons.Where(other => other != button), World.Get<PlaceDetails>()!];
            Assert.All(buttons, covered => Assert.DoesNotContain(others, other => Covers(other, covered)));
        }

        static bool Covers(UIObject a, UIObject b) => a != b && a.GetViewportBounds().Overlaps(b.GetViewportBounds());
    }

    static LocationTemplate GetPlace(string name) => CMSManager.Get<LocationTemplate>($"location_{name}");

    static string Describe(LocationButton button) => button.Name
        + (button.Interactable ? "" : " (locked)")
        + (button.GetInChildren<NewBadge>()!.Active ? " (new)" : "");
}
