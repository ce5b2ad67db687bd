/*
 * Ties four input events to the journal's own turning methods for as long as the component is
 * enabled, passing each press through one check of whether the journal accepts input.
 */
using Engine;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>Turns the open journal's pages and chapters by keys and gamepad, wherever the focus is.</summary>
sealed class JournalHotkeys(JournalUIManager journal) : Component
{
    protected override void OnEnabled()
    {
        var player = InputPlayer.Instance!;
        player[ViewX].Subscribe(ButtonJustPressed, OpenNextPage);
        // ViewX serves both directions: its positive press turns forwards, its negative one back.
        player[ViewX].Subscribe(NegativeButtonJustPressed, OpenPreviousPage);
        player[ScrollTabsJournal].Subscribe(ButtonJustPressed, OpenNextChapter);
        player[ScrollTabsJournalBackwards].Subscribe(ButtonJustPressed, OpenPreviousChapter);
    }

    /// <summary>
    /// Mirrors OnEnabled pair by pair, so a binding added there needs its counterpart here, or its
    /// handler stays subscribed after disabling.
    /// </summary>
    protected override void OnDisabled()
    {
        var player = InputPlayer.Instance!;
        player[ViewX].Unsubscribe(ButtonJustPressed, OpenNextPage);
        player[ViewX].Unsubscribe(NegativeButtonJustPressed, OpenPreviousPage);
        player[ScrollTabsJournal].Unsubscribe(ButtonJustPressed, OpenNextChapter);
        player[ScrollTabsJournalBackwards].Unsubscribe(ButtonJustPressed, OpenPreviousChapter);
    }

    void OpenNextPage(InputEvent e) => Do(journal.OpenNextPage);
    void OpenPreviousPage(InputEvent e) => Do(journal.OpenPreviousPage);
    void OpenNextChapter(InputEvent e) => Do(journal.OpenNextChapter);
    void OpenPreviousChapter(InputEvent e) => Do(journal.OpenPreviousChapter);

    void Do(Action action)
    {
        // Asked at each press, since the answer can change while the subscriptions last.
        if (ModalStack.AcceptsInput(journal)) action();
    }
}
