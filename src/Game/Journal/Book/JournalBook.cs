using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>The open journal on the desk: its pages, the leaf that is turned, and the buttons round them.</summary>
public sealed class JournalBook : ScreenSheet
{
    const float ArrowTop = 530;

    // The book on the screen, and the paper of its right half. The picture of the book is drawn smaller than it is.
    static readonly Vector2 bookPlace = new(57, 57), bookSize = new(1808, 1017);
    static readonly Vector2 spine = new(960.5f, 108);
    static readonly Vector2 paperSize = new(825, 917);

    readonly JournalPageVisualization leftPageVis, rightPageVis;
    readonly JournalTab[] tabs;
    readonly JournalOpenClosing openClosing;

    public JournalBook(JournalUIManager journal) : base("Book")
    {
        tabs = [.. journal.pages.Select(static page => page.Chapter).Distinct()
            .Select(chapter => new JournalTab(journal, chapter))];
        var leftPaper = CreatePaper("Left paper", "book-page-left", spine.X - paperSize.X, spine.Y);
        var rightPaper = CreatePaper("Right paper", "book-page-right", spine.X, spine.Y);
        var pages = new UIObject("Pages") { Anchor = Anchors.Fill, Children = journal.pages };
        var leaf = CreatePaper("Leaf", "book-page-right", spine.X, spine.Y + paperSize.Y / 2);
        leaf.Add(CreateLeafShadow(Anchors.StretchRight, 0));
        leaf.Add(CreateLeafShadow(Anchors.StretchLeft, 180));
        leaf.Active = false;

        openClosing = new(pages);
        Add(new UIObject("Cover")
        {
            Anchor = Anchors.Fill, Components = [openClosing],
            Children =
            [
                PlaceAt(CreateTabRow(), 132, 46),
                PlaceAt(new Image("open-book") { Size = bookSize, IsHitTarget = false }, bookPlace.X, bookPlace.Y),
                leftPaper, rightPaper, pages, leaf,
            ],
        });

        leftPageVis = new(journal, left: true) { movingPage = leaf, newPage = leftPaper, oldPage = rightPaper };
        rightPageVis = new(journal, left: false) { movingPage = leaf, newPage = rightPaper, oldPage = leftPaper };
        Add(leftPageVis);
        Add(rightPageVis);

        // The keys and the gamepad have buttons of their own for what lies round the pages.
        Place(CreateArrow("previous", journal.OpenPreviousPage, isBack: true), 76, ArrowTop);
        Place(CreateArrow("next", journal.OpenNextPage, isBack: false), 1774, ArrowTop);
        var closeButton = new RoundButton("close") { OnSubmit = journal.Close, PromptAction = InputActionIds.UICancel };
        Place(closeButton.ForPointerOnly(), 1776, 46);
    }

    /// <summary>Shows which chapters there are, and in which one the journal is open.</summary>
    public void RefreshTabs()
    {
        foreach (var tab in tabs) tab.Refresh();
    }

    /// <summary>Unfolds the book.</summary>
    public void Open() => openClosing.Open();

    /// <summary>Folds the book.</summary>
    public void Close() => openClosing.Close();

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

    static UIObject CreateArrow(string icon, Action turn, bool isBack)
    {
        var prompt = new ButtonPrompt(InputActionIds.ViewX) { Anchor = Anchors.Bottom, Offset = new(0, -44) };
        prompt.ShowDirection(InputActionIds.ViewX, isBack);
        return new RoundButton(icon) { OnSubmit = turn, Children = [prompt] }.ForPointerOnly();
    }

    /// <summary>Creates the shadow that the turning leaf casts beside one of its edges.</summary>
    static Image CreateLeafShadow(Anchors edge, float angle) => new("book-leaf-shadow")
    {
        Anchor = edge, Pivot = new(0, 0.5f), Width = 72, LocalAngles = new(0, 0, angle), IsHitTarget = false,
    };

    Row CreateTabRow() => new("Tabs")
    {
        Spacing = 10, Align = Anchors.Left,
        Children =
        [
            new ButtonPrompt(InputActionIds.ScrollTabsJournalBackwards),
            .. tabs,
            new ButtonPrompt(InputActionIds.ScrollTabsJournal),
        ],
    };

    static Image CreatePaper(string name, Picture picture, float x, float y) =>
        PlaceAt(new Image(picture, name) { Size = paperSize, IsHitTarget = false }, x, y);
}
