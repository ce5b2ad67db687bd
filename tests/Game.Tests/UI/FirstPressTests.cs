using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class FirstPressTests
{
    [Fact]
    public void A_press_while_the_loading_screen_fades_away_submits_the_first_focus_of_the_scene()
    {
        using var game = new GameHost();
        using var gamepad = new SimulatedGamepad();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(0.1f).Press(gamepad, GamepadElement.DPadDown);
        _ = SceneLoader.LoadScene(SceneLoader.MAP_SCENE);
        game.Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn);

        game.Press(gamepad, GamepadElement.South);

        Assert.True(SceneLoader.isLoadingScene);
        game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
    }

    [Fact]
    public void A_press_that_leaves_the_scene_takes_up_the_gamepad_for_the_next_one()
    {
        using var game = new GameHost();
        using var gamepad = new SimulatedGamepad();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);
        game.Hover("MarketSquare");
        SimulatedInput.MoveMouseTo(default);
        game.Play(0.1f);

        game.Press(gamepad, GamepadElement.South);

        Assert.True(SceneLoader.isLoadingScene);
        Assert.True(ControllerManager.IsGamePad);
    }
}
