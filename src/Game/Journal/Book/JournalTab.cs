using Framework;

namespace Game;

/// <summary>
/// The tab of a chapter behind the journal's pages, with a count of what is new there. It is absent until the chapter
/// has a page that the player may see.
/// </summary>
public sealed class JournalTab : Tab
{
    readonly JournalUIManager journalUIManager;
    readonly JournalChapter chapter;

    public JournalTab(JournalUIManager journalUIManager, JournalChapter chapter) : base(chapter.title, chapter.icon)
    {
        this.journalUIManager = journalUIManager;
        this.chapter = chapter;
        OnSubmit = () => journalUIManager.OpenPage(myPage!);

        // The keys and the gamepad turn from chapter to chapter without the focus.
        this.ForPointerOnly();
        Add(new NewCounter(CountNew) { Pivot = new(0.7f, 0.6f) });
    }

    /// <summary>The first page of the chapter that the player may see, or null.</summary>
    JournalPage? myPage => journalUIManager.chapterPages.FirstOrDefault(page => page.Chapter == chapter);

    /// <summary>Shows whether there is such a chapter yet, and whether the journal is open in it.</summary>
    public void Refresh()
    {
        Active = myPage is not null;
        IsActiveTab = journalUIManager.GetCurrentChapter()?.Chapter == chapter;
    }

    int CountNew()
    {
        int count = 0;
        foreach (var page in journalUIManager.pages)
        {
            if (page.Chapter == chapter) count += page.CountNew();
        }
        return count;
    }
}
