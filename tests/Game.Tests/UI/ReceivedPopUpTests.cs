using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how the real game announces things and places that the player gains.</summary>
public sealed class ReceivedPopUpTests : IDisposable
{
    readonly GameHost game = new();
    readonly SimulatedGamepad gamepad = new();

    public ReceivedPopUpTests() =>
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);

    static bool AnyIsOpen => !PopUpDisplayManager.YieldCompleteQueue().IsDone;

    static string ShownText => GameHost.Find<UIObject>("ReceivedCard").GetInChildren<SmallText>()!.ShownText;

    static EquipableItem Fern => CMSManager.Get<EquipableItem>("item_Fern");

    public void Dispose()
    {
        gamepad.Dispose();
        game.Dispose();
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("finger")]
    [InlineData("keyboard")]
    [InlineData("gamepad")]
    public void One_press_confirms_a_card_with_every_device_and_a_second_one_does_not_reach_the_map(string device)
    {
        Fern.AddToOwned();
        game.Play(1);
        Assert.StartsWith("Fern", ShownText);

        var button = game.WaitForRestingCentre(GameHost.Find<UIObject>("Notice_Thanks"));
        Press();
        Assert.False(AnyIsOpen);

        Press();
        game.Play(0.5f);
        Assert.False(SceneLoader.isLoadingScene);
        Assert.True(SceneLoader.IsCurrentScene(SceneLoader.MAP_SCENE));

        void Press() => _ = device switch
        {
            "mouse" => game.Click(button),
            "finger" => game.Tap(button),
            "keyboard" => game.Press(Key.Enter),
            _ => game.Press(gamepad, GamepadElement.South),
        };
    }

    [Fact]
    public void One_press_of_a_key_confirms_a_card_when_the_gamepad_has_been_pulled_out()
    {
        game.Press(gamepad, GamepadElement.North);
        Fern.AddToOwned();
        game.Play(1);
        gamepad.Dispose();
        game.Play(0.1f).Press(Key.Enter);
        Assert.False(AnyIsOpen);
    }

    [Fact]
    public void Several_gains_come_one_after_another_over_any_screen_between_days()
    {
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(1);
        Fern.AddToOwned();
        CMSManager.Get<LocationTemplate>("location_Park").Unlock();
        game.Play(1);
        Assert.StartsWith("Fern", ShownText);

        game.Press(Key.Enter).Play(1);
        Assert.StartsWith("Park", ShownText);

        game.ConfirmPopUps();                   // the park brings challenges of its own
        Assert.False(AnyIsOpen);
    }

    [Theory]
    [InlineData(0.35f, false)]
    [InlineData(0.1f, true)]
    public void Quick_presses_confirm_a_card_each_but_a_double_press_leaves_the_second_one(float pause, bool isLeft)
    {
        game.Press(Key.Down);
        Fern.AddToOwned();
        CMSManager.Get<LocationTemplate>("location_Park").Unlock();
        game.Play(1).Press(Key.Enter).Play(pause).Press(Key.Enter).Play(0.5f);
        Assert.Equal(isLeft, World.Get<LocationPopUpDisplay>()!.Active);
    }

    [Fact]
    public void What_is_given_while_a_scene_loads_is_announced_when_the_scene_can_be_seen()
    {
        bool wasShownTooEarly = false;
        SceneLoader.OnLocationLoadingStateChanged += state =>
        {
            if (state is SceneLoader.SceneLoadingState.LoadingScene) Fern.AddToOwned();
            wasShownTooEarly |= World.Get<ItemPopUpDisplay>()!.Active;
        };
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(1);
        Assert.False(wasShownTooEarly);
        Assert.StartsWith("Fern", ShownText);
    }

    [Fact]
    public void A_card_waits_behind_the_loading_screen_of_a_scene_that_is_left_at_once()
    {
        Fern.AddToOwned();
        _ = SceneLoader.LoadScene(SceneLoader.STOCKING_SCREEN_SCENE);
        game.Play(0.1f).Press(Key.Enter).Press(Key.Enter);
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);
        Assert.StartsWith("Fern", ShownText);
    }

    [Fact]
    public void Another_run_announces_a_gain_once()
    {
        game.GoTo(SceneLoader.MAIN_MENU_SCENE).Click("Slot_2").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);
        Fern.AddToOwned();
        game.Play(1).Press(Key.Enter);
        Assert.False(AnyIsOpen);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void The_card_of_every_thing_and_place_fits_the_screen_at_the_largest_size_of_the_UI(string language)
    {
        var switching = LocalizationManager.Setup(language);
        game.Until(() => switching.IsCompleted);
        SettingID.UIScaling.TrySetValue(2f);
        game.Play(0.1f);

        ITooltip[] gains = [.. CMSManager.GetAtomsOfType<EquipableItem>(), .. LocationTemplate.All];
        var popUp = World.Get<ItemPopUpDisplay>()!;
        foreach (var gain in gains)
        {
            popUp.QueueElement(gain);
            game.Play(0.5f);
            var card = GameHost.Find<UIObject>("ReceivedCard").GetInChildren<Panel>()!.GetViewportBounds();
            Assert.True(card is { Y: >= 0, Top: <= 1 }, $"{gain}: {card}");
            game.ConfirmPopUps();
        }
    }

    [Fact]
    public void What_the_purchase_window_reveals_is_not_announced_again()
    {
        CMSManager.Get<ScriptableToggle>("toggle_PurchaseWindow").SetState(true);
        Fern.AddToOwned();
        CMSManager.Get<LocationTemplate>("location_Park").Unlock();
        Assert.False(AnyIsOpen);
    }
}
