using Framework;

namespace Game;

/// <summary>
/// A round on-screen button that opens the escape menu and shows the glyph of the matching key or gamepad button.
/// </summary>
public sealed class EscapeButton : RoundButton
{
    /// <param name="hidesOnTouch">Whether the button hides while the player uses a touchscreen for the game itself.</param>
    public EscapeButton(bool hidesOnTouch = false) : base("settings", name: "Escape")
    {
        if (hidesOnTouch) Add(new TouchEscapeButtonHide(CMSManager.Get<ScriptableToggle>("toggle_IsTouch")));
        OnSubmit = static () => UIManager.GetScreen<EscapeMenu>().Open();
        AddPrompt(InputActionIds.ToggleEscMenu);
    }
}
