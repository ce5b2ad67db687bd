using Framework;

namespace Game;

/// <summary>A condition that holds while the journal is open, or would open, at a page of one type.</summary>
public sealed class CurrentJournalPageTypeCondition : Condition
{
    public JournalPage.JournalPageType type;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => JournalUIManager.OnCurrentPageChanged += changed,
            static changed => JournalUIManager.OnCurrentPageChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        UIManager.UIIsReady && UIManager.GetScreen<JournalUIManager>().CurrentPage.PageType == type;
}
