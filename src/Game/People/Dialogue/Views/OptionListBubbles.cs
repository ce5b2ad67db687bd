using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows the answers that a dialogue offers, if there are as many of them as this list has places. Answers whose
/// condition fails are not shown.
/// </summary>
public sealed class OptionListBubbles(DialogResponseBubble[] optionViews) : DialogueView
{
    /// <summary>Whether this list takes the first answers of a choice for which no list is large enough.</summary>
    public bool isLargest;

    DialogueOption[] _currentDialogueOptions = [];
    Action<int>? OnOptionSelected;

    /// <summary>Whether the player has to choose one of the list's answers.</summary>
    public bool IsAwaitingChoice => _currentDialogueOptions.Length > 0;

    /// <summary>Whether any answer can be seen, also the chosen one while it stays.</summary>
    public bool IsShowing => Array.Exists(optionViews, static view => view.Active);

    public override void RunOptions(DialogueOption[] options, Action<int> selected)
    {
        var available = Array.FindAll(options, static option => option.IsAvailable);
        if (isLargest && available.Length > optionViews.Length)
        {
            Log.Error($"{available.Length} answers are offered at once, but there is room for {optionViews.Length}");
            available = available[..optionViews.Length];
        }

        if (available.Length != optionViews.Length)
        {
            HideAnswers();
            return;
        }

        if (!IsAwaitingChoice) LocalizationManager.onLanguageChanged += OnLanguageChanged;
        _currentDialogueOptions = available;
        OnOptionSelected = selected;
        foreach (var (view, option) in optionViews.Zip(available)) view.Show(option);
        optionViews[0].Navigatable.SetSelectedIfNoMouse();
    }

    public override void DialogueComplete()
    {
        Forget();
        HideAnswers();
    }

    /// <summary>Folds all answers away that are still showing.</summary>
    public void HideAnswers()
    {
        foreach (var view in optionViews) view.RequestDisable();
    }

    protected override void OnCreated()
    {
        foreach (var view in optionViews) view.OnSubmit = () => OptionViewWasSelected(view);
    }

    protected override void OnDestroyed() => Forget();

    /// <summary>Passes the player's answer on to the dialogue, and folds the other answers away.</summary>
    void OptionViewWasSelected(DialogResponseBubble chosen)
    {
        if (!IsAwaitingChoice) return;

        Forget();
        OnOptionSelected!(chosen.Option!.Id);
        foreach (var view in optionViews)
        {
            if (view != chosen) view.RequestDisable();
        }
    }

    void OnLanguageChanged()
    {
        foreach (var (view, option) in optionViews.Zip(_currentDialogueOptions))
            view.ShowText(LineProvider.UpdateLocalizedLine(option.Line));
    }

    void Forget()
    {
        _currentDialogueOptions = [];
        LocalizationManager.onLanguageChanged -= OnLanguageChanged;
    }
}
