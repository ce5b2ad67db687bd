using Framework;

namespace Game;

/// <summary>
/// A round on-screen button that opens the escape menu and shows the glyph of the matching key or gamepad button.
/// </summary>
public sealed class EscapeButton : RoundButton
{
    public EscapeButton() : base("settings", name: "Escape")
    {
        OnSubmit = static () => UIManager.GetScreen<EscapeMenu>().Open();
        AddPrompt(InputActionIds.ToggleEscMenu);
    }
}
