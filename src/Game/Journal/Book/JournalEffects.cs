using Framework;

namespace Game;

/// <summary>An effect that turns the journal to a page. If the journal is closed, it opens there next.</summary>
public sealed class SetCurrentJournalPage : Effect
{
    public required JournalPageTemplate journalPage;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        UIManager.GetScreen<JournalUIManager>().SetCurrentPage(journalPage.name);
}
