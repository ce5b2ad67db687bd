using Framework;

namespace Game;

/// <summary>
/// A condition that holds while a character has a dialogue for a part of the day and an occasion. It reports no
/// changes.
/// </summary>
public sealed class HasCharacterSomethingToSay : Condition
{
    public required Character character;
    public DialogContext dialogContext = new(AppearTime.Any, DialogLayer.Cutscene);

    /// <summary>Whether dialogues that ended on the day asked about are left out.</summary>
    public bool excludeSnippetsThatOccuredToday;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date)
    {
        var snippet = excludeSnippetsThatOccuredToday
            ? character.GetDialogSnippetThatHasNotBeenPlayedToday(dialogContext, date)
            : character.GetDialogSnippet(dialogContext);
        return snippet is not null;
    }
}
