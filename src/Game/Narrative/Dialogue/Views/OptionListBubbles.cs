using Engine;

namespace Game;

/// <summary>
/// Shows the answers that a dialogue offers, if there are as many of them as this list has places. Answers whose
/// condition fails are not shown.
/// </summary>
public sealed class OptionListBubbles(DialogResponseBubble[] optionViews) : DialogueView
{
    DialogueOption[] _currentDialogueOptions = [];
    Action<int>? OnOptionSelected;

    public override void RunOptions(DialogueOption[] options, Action<int> selected)
    {
        var available = Array.FindAll(options, static option => option.IsAvailable);
        if (available.Length != optionViews.Length)
        {
            foreach (var view in optionViews) view.RequestDisable();
            return;
        }

        _currentDialogueOptions = available;
        OnOptionSelected = selected;
        foreach (var (view, option) in optionViews.Zip(available)) view.Show(option);
    }

    /// <summary>Passes the player's answer on to the dialogue, and folds the other answers away.</summary>
    public void OptionViewWasSelected(DialogueOption option)
    {
        _currentDialogueOptions = [];
        OnOptionSelected?.Invoke(option.Id);
        foreach (var view in optionViews)
        {
            if (view.Option?.Id != option.Id) view.RequestDisable();
        }
    }

    protected override void OnCreated()
    {
        foreach (var view in optionViews) view.OnSubmit = () => OptionViewWasSelected(view.Option!);
    }
}
