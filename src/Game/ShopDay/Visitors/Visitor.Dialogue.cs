namespace Game;

// What a story character who has come to the shop does to speak with the player.
public sealed partial class Visitor
{
    /// <summary>Whether the character's dialogue can still be played.</summary>
    bool CanTalk => DialogManager.IsSnippetValid(dialogSnippet) && dialogSnippet.IsAvailable;

    /// <summary>
    /// Replaces the planned dialogue if a more important one has become available since. Whoever has none planned, or
    /// one that others may speak beside, can only switch to another such one.
    /// </summary>
    void RecalculateSnippet()
    {
        if (Template.Char is not { } character) return;

        bool mustPlayWithOthers = dialogSnippet is not { playWithOthers: false };
        var context = new DialogContext(dialogSnippet?.appearTime ?? AppearTime.Any, DialogLayer.InShop);
        var best = character.GetDialogSnippetAt(Location.Template!, context, mustPlayWithOthers);
        if (best?.GetPriority() > (dialogSnippet?.GetPriority() ?? 0)) dialogSnippet = best;
    }

    /// <summary>Begins the dialogue as soon as visitors may speak.</summary>
    void UpdateBeforeDialog()
    {
        if (!DialogManager.CanVisitorsTalk) return;

        // The dialogue for which the character has waited may have been about the same thing.
        bool isTalking = CanTalk && DialogManager.TryStartDialog(dialogSnippet, Template.Char);
        stateMachine!.SetState(isTalking ? stateMachine.stateDialog : stateMachine.stateBrowsing);
    }

    static void LookAtShop() => BookShop.Instance?.MoveCameraToBookshop();

    /// <summary>Waits until the dialogue is over, however it ended.</summary>
    void UpdateDialog()
    {
        if (DialogManager.Instance?.IsPlaying(dialogSnippet!) == true) return;

        stateMachine!.SetState(dialogSnippet!.shopAfter ? stateMachine.stateBrowsing : stateMachine.stateTurnAround);
    }
}
