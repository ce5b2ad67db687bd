using Engine;
using Framework;

namespace Game;

/// <summary>
/// The entries of all challenges that stand on one page of the journal, one below the other. They scroll if the page has
/// no room for all.
/// </summary>
public sealed class PageChallenges : PaperList
{
    const float Gap = 18;

    readonly ChallengeEntryDisplay[] entries;

    /// <param name="pageName">The name of the page, as the challenges know it.</param>
    /// <param name="room">How many entries the page has room for.</param>
    public PageChallenges(string pageName, int room)
    {
        entries = [.. Challenge.All
            .Where(challenge => challenge.journalPageName == pageName)
            .Select(static challenge => new ChallengeEntryDisplay(challenge))];
        Name = "Challenges";
        Size = new(JournalPage.ColumnWidth + ScrollbarSpace, room * (ChallengeEntryDisplay.EntryHeight + Gap) - Gap);
        Rows.Spacing = Gap;
        foreach (var entry in entries) Rows.Add(entry);
        View.ClipsChildren = entries.Length > room;         // a stamp comes down from beyond the edges
    }

    public bool HasAny => entries.Length > 0;

    /// <summary>Creates the line that says how many of the challenges have their stamp.</summary>
    public ChallengeEntryProgressView CreateProgressView() => new(entries.Select(static entry => entry.challenge));

    /// <summary>Returns the first entry that is new, or else the first of all.</summary>
    public NavigatableElement? GetDefaultElement() =>
        (Array.Find(entries, static entry => entry.IsNew) ?? entries.FirstOrDefault())?.Navigatable;

    /// <summary>Scrolls to the first entry that is new, or else to the first of all.</summary>
    public void ScrollToNew()
    {
        if (GetDefaultElement() is not { } entry) return;

        LayOut();
        View.ScrollIntoView((UIObject)entry.Object);
    }

    /// <summary>Returns how many of the challenges, or their stamps, the player has not seen yet.</summary>
    public int CountNew()
    {
        int count = 0;
        foreach (var entry in entries)
        {
            if (entry.IsNew) count++;
        }
        return count;
    }
}
