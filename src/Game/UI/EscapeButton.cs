namespace Game;

/// <summary>Opens the escape menu, and shows which of the player's buttons does the same.</summary>
public sealed class EscapeButton : RoundButton
{
    public EscapeButton() : base("settings", name: "Escape")
    {
        OnSubmit = static () => UIManager.escapeMenu.Open();
        AddPrompt(InputActionIds.ToggleEscMenu);
    }
}
