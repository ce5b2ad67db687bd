using Framework;

namespace Game;

/// <summary>Gives offers of advice the gamepad's hotkeys whenever the player takes up a gamepad.</summary>
public sealed class RecommendationBubbleControllerJoystick : JoystickController
{
    public required RecommendationBubbleManager manager;
    public required int[] actions;

    protected override void OnEnabled() => manager.SetActionIDs(actions);
}

/// <summary>Gives offers of advice the keyboard's hotkeys whenever the player takes up mouse or keys.</summary>
public sealed class RecommendationBubbleControllerMouseKeyboard : MouseKeyboardController
{
    public required RecommendationBubbleManager manager;
    public required int[] actions;

    protected override void OnEnabled() => manager.SetActionIDs(actions);
}
