using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests when the escape menu opens and pauses the game, starting on the map of the real game.</summary>
public sealed class EscapeMenuTests : IDisposable
{
    readonly GameHost game = new();

    public EscapeMenuTests() =>
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_button_that_takes_the_focus_when_it_appears_does_not_stop_the_menu_from_opening()
    {
        UIManager.GetScreen<MapUIManager>().Add(new RoundButton("journal") { Navigatable = { selectOnEnable = true } });
        game.Play(0.1f).Press(Key.Escape);
        AssertMenu(isOpen: true);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(10)]
    public void Escape_with_or_after_the_click_on_a_place_leaves_the_shelves_unpaused(int framesAfterClick)
    {
        game.Hover("MarketSquare");
        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.05f);
        SimulatedInput.Release(PointerButton.Left);
        for (int i = 0; i < framesAfterClick; i++) Frame.Step(0.016f);

        game.Press(Key.Escape).Until(() => SceneLoader.IsReady);

        // Within one frame either input may win, but never both.
        bool hasTravelled = SceneLoader.IsCurrentScene(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.True(hasTravelled || framesAfterClick == 0);
        AssertMenu(isOpen: !hasTravelled);
    }

    [Fact]
    public void A_scene_change_closes_the_menu()
    {
        game.Press(Key.Escape);
        _ = SceneLoader.LoadScene("Park");
        game.UntilIn("Park");
        AssertMenu(isOpen: false);
    }

    [Fact]
    public void In_the_middle_of_a_day_the_menu_says_where_and_when_that_is()
    {
        var menu = UIManager.GetScreen<EscapeMenu>();
        game.Press(Key.Escape);
        Assert.DoesNotContain(menu.GetAll<Label>(activeOnly: true), NamesPlaceAndDay);

        game.GoTo("Park").Press(Key.Escape);
        Assert.Contains(menu.GetAll<Label>(activeOnly: true), NamesPlaceAndDay);

        static bool NamesPlaceAndDay(Label label) =>
            label.ShownText.Contains("Park") && label.ShownText.Contains(Date.Today.ToWeekday());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hidden_UI_never_leaves_the_game_paused(bool isMenuOpenBefore)
    {
        if (isMenuOpenBefore) game.Press(Key.Escape);
        UIManager.HideAllUI();
        game.Press(Key.Escape);
        AssertMenu(isOpen: false);

        UIManager.ShowUI();
        game.Play(0.5f).Press(Key.Escape);
        AssertMenu(isOpen: true);
        game.Press(Key.Escape);
        AssertMenu(isOpen: false);
        Assert.Equal(1, UIManager.GetScreen<MapUIManager>().EffectiveAlpha);
    }

    [Fact]
    public void Closing_the_menu_does_not_bring_back_a_screen_that_was_fading_out()
    {
        UIManager.GetScreen<MapUIManager>().FadeOut(0.25f);
        game.Press(Key.Escape);
        AssertMenu(isOpen: true);

        game.Press(Key.Escape);
        AssertMenu(isOpen: false);
        Assert.False(UIManager.GetScreen<MapUIManager>().Active);
    }

    [Fact]
    public void Content_cannot_pause_the_game_behind_a_hidden_UI()
    {
        UIManager.HideAllUI();
        CMSManager.Get<ScriptableToggle>("toggle_EscapeMenu").SetState(true);
        AssertMenu(isOpen: false);
    }

    [Theory]
    [InlineData(EscapeResponse.Cancel, 1, false)]
    [InlineData(EscapeResponse.Ignore, 0, false)]
    [InlineData(EscapeResponse.PassThrough, 0, true)]
    public void The_top_layer_decides_what_escape_does(EscapeResponse response, int expectedCancels, bool opensMenu)
    {
        int cancels = 0;
        UIManager.GetScreen<MapUIManager>().Add(new UIObject
        {
            Components = [new Modal { Escape = response }, new NavigatableGroup { onCancel = new(() => cancels++) }],
        });
        game.Press(Key.Escape);
        AssertMenu(opensMenu);
        Assert.Equal(expectedCancels, cancels);
    }

    [Fact]
    public void The_menu_does_not_open_over_a_black_screen()
    {
        UIManager.fadeToBlackPanel.FadeToBlackRoutine().MoveNext();
        game.Play(0.3f).Press(Key.Escape);
        AssertMenu(isOpen: false);
    }

    void AssertMenu(bool isOpen)
    {
        game.Play(0.5f);
        Assert.Equal((isOpen, isOpen), (UIManager.GetScreen<EscapeMenu>().Active, GameTimeManager.IsPaused));
    }
}
