using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Tests getting from screen to screen by the buttons in the upper right corner.</summary>
public sealed class CornerTests : IDisposable
{
    readonly GameHost game = new();
    readonly SimulatedGamepad gamepad = new();

    public CornerTests() =>
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);

    static EquipableItem Fern => CMSManager.Get<EquipableItem>("item_Fern");

    static string? Focus => NavigatableBase.currentElement.Alive?.Object.Name;

    public void Dispose()
    {
        gamepad.Dispose();
        game.Dispose();
    }

    [Fact]
    public void Each_button_is_absent_until_its_day_and_furnishing_until_there_is_a_thing()
    {
        var appearances = new List<string>();
        for (int day = 1; day <= 7; day++)
        {
            var buttons = World.GetAll<CornerButton>(activeOnly: true).Select(static button => button.Name);
            appearances.Add($"{day}: {string.Join(' ', buttons)}");
            if (day == 6) Fern.AddToOwned();
            GameState.FinishDay();
            game.Play(0.5f).ConfirmPopUps();
        }

        Assert.Equal(
            [
                "1: ", "2: Journal", "3: Journal", "4: Paper Journal", "5: Paper Journal", "6: Paper Journal",
                "7: Paper Furnish Journal",
            ],
            appearances);
    }

    [Theory]
    [InlineData(SceneLoader.MAP_SCENE)]
    [InlineData(SceneLoader.STOCKING_SCREEN_SCENE)]
    public void The_paper_and_the_furnishing_lead_back_to_where_one_came_from(string scene)
    {
        PassDays(5);
        game.GoTo(scene).Play(0.5f).Click("Paper").Play(0.5f);
        Assert.Equal(UIManager.GetScreen<NewspaperUIManager>(), UIManager.currentLocalUIManager);

        game.Press(Key.Backspace).Play(0.5f);
        Assert.True(UIManager.currentLocalUIManager!.Active && SceneLoader.IsCurrentScene(scene));

        game.Press(Key.C).UntilIn(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
        _ = SceneLoader.TryLoadPreviousScene();
        game.UntilIn(scene);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(2560, 1080)]
    public void On_the_map_the_corner_leaves_room_for_the_longest_date(int width, int height)
    {
        SimulatedInput.ResizeWindow(new(width, height));
        SettingID.UIScaling.TrySetValue(2f);
        var switching = LocalizationManager.Setup("de");
        game.Until(() => switching.IsCompleted);
        Inventory.Instance.money.Set(123_456);
        Fern.AddToOwned();
        Date.Today.SetDate(new(1, (int)Date.SeasonEnum.Spring, Date.DAYS_PER_SEASON - 4));
        game.GoTo(SceneLoader.MAP_SCENE).ConfirmPopUps();

        float dateEnd = UIManager.GetScreen<MapUIManager>().GetInChildren<Ribbon>()!.GetViewportBounds().Right;
        Assert.True(dateEnd < GameHost.Find<UIObject>("Money").GetViewportBounds().X, $"{dateEnd}");
        Assert.Equal(width > 1024, GameHost.Find<CornerButton>("Journal").ShowsWord);
    }

    [Fact]
    public void On_the_map_a_gamepad_opens_the_paper_by_its_sign()
    {
        PassDays(3);
        game.Press(gamepad, West).Play(0.5f);
        Assert.Equal(UIManager.GetScreen<NewspaperUIManager>(), UIManager.currentLocalUIManager);
    }

    [Fact]
    public void At_the_shelves_the_focus_goes_up_to_the_paper_and_down_again()
    {
        PassDays(5);
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f).Press(gamepad, DPadUp);
        string? shelf = Focus;
        Assert.StartsWith("shelf_", shelf);

        game.Press(gamepad, DPadUp);
        Assert.Equal("Paper", Focus);
        game.Press(gamepad, DPadRight);
        Assert.Equal("Furnish", Focus);
        game.Press(gamepad, DPadDown);
        Assert.Equal(shelf, Focus);
    }

    [Fact]
    public void In_the_furnishing_the_corner_takes_no_focus_but_its_shortcuts_work()
    {
        PassDays(5);
        game.GoTo(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(0.5f).Press(gamepad, DPadUp);
        string?[] focused = [.. new[] { DPadUp, DPadRight, DPadRight, DPadUp }.Select(button =>
        {
            game.Press(gamepad, button);
            return Focus;
        })];
        Assert.DoesNotContain("Journal", focused);
        Assert.DoesNotContain("Escape", focused);

        game.Press(gamepad, North).Play(0.5f);
        Assert.True(UIManager.GetScreen<JournalUIManager>().Active);
    }

    [Fact]
    public void The_count_of_new_offers_goes_once_the_paper_was_open()
    {
        PassDays(4);
        game.GoTo(SceneLoader.MAP_SCENE).Play(0.5f);
        var badge = GameHost.Find<UIObject>("Paper").GetInChildren<CountBadge>()!;
        Assert.True(badge.Active);

        game.Click("Paper").Play(0.5f).Press(Key.Backspace).Play(0.5f);
        Assert.False(badge.Active);
    }

    [Fact]
    public void The_count_on_a_button_is_that_of_new_things_behind_it()
    {
        PassDays(5);
        string[] things = ["item_Globe", "item_Fern", "item_PearStall"];        // the last one stands on a square
        foreach (string name in things) CMSManager.Get<EquipableItem>(name).AddToOwned();
        game.ConfirmPopUps();
        var badge = GameHost.Find<UIObject>("Furnish").GetInChildren<CountBadge>()!;
        Assert.Equal("2", badge.Number.ShownText);

        Newable<EquipableItem>.Instance.newEntries.Items.ToList().ForEach(static item => item.SetNotNew());
        game.Play(0.1f);
        Assert.False(badge.Active);
    }

    void PassDays(int count)
    {
        Fern.AddToOwned();                  // without a thing there is no furnishing
        for (int day = 0; day < count; day++) GameState.FinishDay();
        game.Play(0.5f).ConfirmPopUps();
    }
}
