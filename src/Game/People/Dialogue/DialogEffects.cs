using Framework;

namespace Game;

/// <summary>An effect that starts whatever a character has to say now. It logs a warning if that is nothing.</summary>
public sealed class StartDialog : LastingEffect
{
    public required Character character;

    /// <summary>The occasion for which the dialogue is chosen.</summary>
    public DialogLayer layer = DialogLayer.ClickedByPlayer;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        var context = DialogContext.FromCurrentTime(layer);
        DialogManager.StartDialog(character.GetDialogSnippet(context), character);
    }
}

/// <summary>An effect that starts one dialogue. It logs a warning if another one is running.</summary>
public sealed class StartDialogNode : LastingEffect
{
    public required DialogSnippet dialogSnippet;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => DialogManager.StartDialog(dialogSnippet);
}
