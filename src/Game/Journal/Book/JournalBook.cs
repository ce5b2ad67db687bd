using Engine;

namespace Game;

/// <summary>The open journal on the desk: its pages, the leaf that is turned, tabs, arrows and the button to close.</summary>
public sealed class JournalBook : ScreenSheet
{
    const float PaperTop = 54, PaperLeft = 84, Spine = 960;

    readonly JournalPageVisualization leftPageVis, rightPageVis;

    public JournalBook(JournalUIManager journal) : base("Book")
    {
        Add(new Image("open-book") { Anchor = Anchors.Fill, IsHitTarget = false });
        var leftPaper = Place(CreatePaper("Left paper", "book-page-left"), PaperLeft, PaperTop);
        var rightPaper = Place(CreatePaper("Right paper", "book-page-right"), Spine, PaperTop);
        foreach (var page in journal.pages) Add(page);

        var leaf = Add(CreatePaper("Leaf", "book-page-right"));
        leaf.Active = false;
        leftPageVis = new(journal, left: true) { movingPage = leaf, newPage = leftPaper, oldPage = rightPaper };
        rightPageVis = new(journal, left: false) { movingPage = leaf, newPage = rightPaper, oldPage = leftPaper };
        Add(leftPageVis);
        Add(rightPageVis);
    }

    /// <summary>Turns a leaf after the journal's current page has changed.</summary>
    /// <param name="fast">Whether several pages are skipped.</param>
    public void Turn(bool forwards, bool fast) => (forwards ? rightPageVis : leftPageVis).Flip(fast);

    /// <summary>Lays down a leaf that is still being turned.</summary>
    public void FinishTurning()
    {
        leftPageVis.Finish();
        rightPageVis.Finish();
    }

    /// <summary>Shows a page without turning a leaf.</summary>
    public void ShowAtOnce(JournalPage page)
    {
        leftPageVis.ApplyOnStart();
        rightPageVis.ApplyOnStart();
        page.Active = true;
        page.ApplyContent();
        page.CompleteFadeIn(left: true);
        page.CompleteFadeIn(left: false);
    }

    static Image CreatePaper(string name, Picture picture) => new(picture, name)
    {
        Size = picture.Size, IsHitTarget = false,
    };
}
