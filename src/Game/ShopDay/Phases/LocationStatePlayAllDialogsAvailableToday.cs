using Framework;

namespace Game;

/// <summary>
/// A piece of a scripted sequence that plays all dialogues that a character has for an occasion today, one after
/// another, and then is complete.
/// </summary>
public sealed class LocationStatePlayAllDialogsAvailableToday : ICompletionYielder
{
    public Character? character;
    public DialogContext dialogContext = new(AppearTime.Any, DialogLayer.Cutscene);

    /// <summary>
    /// Whether no dialogue is running and none is left. While there is one, polling starts it as soon as it can be
    /// played.
    /// </summary>
    public bool IsComplete
    {
        get
        {
            if (DialogManager.Instance is not { } dialogues) return true;
            if (dialogues.dialogueRunner.IsDialogueRunning) return false;

            // One that cannot be played would be found again and again, so it ends the sequence.
            var next = character?.GetDialogSnippetThatHasNotBeenPlayedToday(dialogContext, Date.Today);
            return next is null || !DialogManager.TryStartDialog(next, character);
        }
    }
}
