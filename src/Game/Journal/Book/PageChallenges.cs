using Engine;
using Framework;

namespace Game;

/// <summary>The entries of all challenges that stand on one page of the journal, one below the other.</summary>
public sealed class PageChallenges : Column
{
    readonly ChallengeEntryDisplay[] entries;

    /// <param name="pageName">The name of the page, as the challenges know it.</param>
    public PageChallenges(string pageName) : base("Challenges")
    {
        entries = [.. Challenge.All
            .Where(challenge => challenge.journalPageName == pageName)
            .Select(static challenge => new ChallengeEntryDisplay(challenge))];
        Spacing = 18;
        Align = Anchors.TopLeft;
        Children = entries;
    }

    public bool HasAny => entries.Length > 0;

    /// <summary>Creates the line that says how many of the challenges have their stamp.</summary>
    public ChallengeEntryProgressView CreateProgressView() => new(entries.Select(static entry => entry.challenge));

    /// <summary>Returns the first entry that is new, or else the first of all.</summary>
    public NavigatableElement? GetDefaultElement() =>
        (Array.Find(entries, static entry => entry.IsNew) ?? entries.FirstOrDefault())?.Navigatable;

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
