using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>The second press of a double click is not for what lay below the target of the first.</summary>
public sealed class DoubleClickTests : FurnishingTest
{
    const float Interval = 0.25f;

    [Fact]
    public void However_often_delete_is_clicked_no_layout_goes_before_an_answer()
    {
        OpenLayouts(count: 3);
        game.Hover("delete");
        for (int i = 0; i < 4; i++) game.Click(Pointer.Position).Play(0.5f);
        Assert.Equal(3, ShopPresetManager.Instance.savedPresets.Count);

        game.Click("delete");
        ConfirmDeletion();
        Assert.Equal(2, ShopPresetManager.Instance.savedPresets.Count);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(1)]
    public void Enter_pressed_twice_deletes_one_layout_and_neither_sets_one_up_nor_keeps_another(int count)
    {
        OpenLayouts(count);
        GetItem("Globe").PlaceAt(GetSlot("Top4"));
        game.Press(Key.Right);
        GameHost.Find<UIObject>("delete").Get<NavigatableElement>()!.SetSelected();
        game.Play(1).Press(Key.Enter).Play(1).Press(Key.Down).Press(Key.Enter).Play(0.1f).Press(Key.Enter).Play(1);
        Assert.Equal(count - 1, ShopPresetManager.Instance.savedPresets.Count);
        Assert.Equal("- Fern Globe", Spell("Top1", "Top2", "Top4"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Continue_pressed_twice_in_the_menu_sets_off_for_no_place(bool isMouse)
    {
        game.GoTo(SceneLoader.MAP_SCENE).Press(Key.Escape).Play(1);
        if (isMouse) DoubleClickOn("Escape_Continue");
        else game.Press(Key.Enter).Play(0.15f).Press(Key.Enter).Play(1);
        Assert.True(SceneLoader.IsReady && SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));
    }

    [Fact]
    public void Enter_that_is_pressed_on_and_on_while_a_scene_loads_does_nothing_in_it()
    {
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE);
        foreach (var position in Player.ShownPositions) position.SetGenre(Genre.None);
        game.GoTo(SceneLoader.MAP_SCENE).Play(1).Press(Key.Down).Play(1);
        string shelves = Describe();
        PressThroughLoading();
        Assert.True(SceneLoader.IsReady && SceneLoader.IsCurrentScene(SceneLoader.STOCKING_SCREEN_SCENE));
        Assert.Equal(shelves, Describe());

        game.Press(Key.Enter).Play(0.1f);
        Assert.NotEqual(shelves, Describe());

        GameHost.Find<UIObject>("Stocking_To_Map").Get<NavigatableElement>()!.SetSelected();
        game.Play(1);
        PressThroughLoading();
        Assert.True(SceneLoader.IsReady && SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));

        void PressThroughLoading()
        {
            game.Press(Key.Enter);
            while (!SceneLoader.IsReady) game.Play(0.15f).Press(Key.Enter);
            game.Play(0.15f).Press(Key.Enter).Play(1);
        }

        static string Describe() => string.Join(
            ' ', Inventory.Instance.shelfManager.equippedShelves.Values.SelectMany(static shelf => shelf.distribution));
    }

    [Fact]
    public void A_double_click_that_opens_the_settings_changes_none()
    {
        game.Press(Key.Escape).Play(0.7f);
        string settings = Describe();
        DoubleClickOn("Menu_Settings");
        Assert.Equal(settings, Describe());

        static string Describe() =>
            string.Join(' ', SettingsManager.Instance!.behaviors.Select(static one => $"{one.Key}={one.Value.ToSavableString()}"));
    }

    [Fact]
    public void A_press_on_the_button_that_leads_back_to_the_shelves_does_not_open_the_shop()
    {
        game.GoTo(SceneLoader.MAP_SCENE).Click("MarketSquare").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);
        _ = SceneLoader.LoadScene(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
        game.UntilIn(SceneLoader.CUSTOMIZATION_SCREEN_SCENE).Play(1).Hover("Furnish_Done").Click(Pointer.Position);
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.1f).Click(Pointer.Position).Play(0.3f);
        game.Until(static () => !InputBlocker.IsGameBusy);
        Assert.True(SceneLoader.IsCurrentScene(SceneLoader.STOCKING_SCREEN_SCENE));
    }

    [Fact]
    public void A_double_click_resets_a_setting()
    {
        game.Press(Key.Escape).Play(0.7f).Click("Menu_Settings").Play(1);
        SettingID.RunInBackground.TrySetValue(true);
        game.Play(0.2f);
        var row = World.GetAll<SettingRow>(activeOnly: true).Find(static row => row.Setting is SettingID.RunInBackground)!;
        SimulatedInput.MoveMouseTo(game.WaitForRestingCentre((UIObject)row.ResetButton.Object));
        game.Play(0.1f);
        DoubleClick();
        Assert.False(SettingID.RunInBackground.GetValue(true));
    }

    void OpenLayouts(int count)
    {
        foreach (string name in (string[])["DeskBell", "TableLamp", "Armchair", "WallMap"]) GetItem(name).AddToOwnedSilent();
        for (int i = 0; i < count; i++) ShopPresetManager.Instance.CreatePresetForCurrentShop();
        game.Play(0.1f).Click("property_Layouts").Play(1);
    }

    void DoubleClickOn(string button)
    {
        game.Hover(button);
        DoubleClick();
    }

    void DoubleClick()
    {
        for (int i = 0; i < 2; i++)
        {
            SimulatedInput.Press(PointerButton.Left);
            game.Play(0.06f);
            SimulatedInput.Release(PointerButton.Left);
            game.Play(Interval - 0.06f);
        }
        game.Play(1);
    }
}
