using Engine;
using Framework;

namespace Game;

/// <summary>The screen of the journal, a book of which one page is open. The game is paused meanwhile.</summary>
public sealed class JournalUIManager : OverlayScreen
{
    const float _TIME_THRESHOLD = 0.3f;         // seconds between two turns

    readonly ScriptableToggle openToggle = CMSManager.Get<ScriptableToggle>("toggle_Journal");
    readonly ScriptableToggle canFoldLeft = CMSManager.Get<ScriptableToggle>("toggle_CanFoldLeft True False");
    readonly ScriptableToggle canFoldRight = CMSManager.Get<ScriptableToggle>("toggle_CanFoldRight True False");
    readonly Conditional hasJournal = new ScriptableCondition
    {
        conditionContainer = CMSManager.Get<ScriptableConditionContainer>("condition_HasJournal"),
    };

    readonly NavigatableGroup focusGroup;
    readonly JournalBook book;
    double _lastTimeOfOpeningAPage = double.NegativeInfinity;       // the earliest time of the next turn

    public JournalUIManager() : base("Journal")
    {
        var chapters = CMSManager.GetAtomsOfType<JournalChapter>().ToList();
        pages = [.. CMSManager.GetAtomsOfType<JournalPageTemplate>()
            .OrderBy(template => chapters.IndexOf(template.chapter))
            .Select(static template => template.CreatePage())];
        CurrentPage = pages[0];
        focusGroup = new()
        {
            resetLastOnDisable = true, onCancel = new(Close),
            moveBehavior = new PageNavigation(this) { wrapAround = false },
        };
        Add(focusGroup);
        Add(new JournalHotkeys(this));
        Add(new SwipeDetector { onSwipeLeft = OpenNextPage, onSwipeRight = OpenPreviousPage });
        Add(new Desk());
        book = Add(new JournalBook(this));
    }

    /// <summary>Raised whenever <see cref="CurrentPage"/> is set, and when the journal opens.</summary>
    public static event Action? OnCurrentPageChanged;

    /// <summary>All pages in book order.</summary>
    public JournalPage[] pages { get; }

    /// <summary>The first page that the player may see of each chapter, in book order.</summary>
    public JournalPage[] chapterPages =>
        [.. pages.Where(static page => page.IsAvailable).DistinctBy(static page => page.Chapter)];

    /// <summary>The page at which the journal is open, or at which it opens next.</summary>
    public JournalPage CurrentPage
    {
        get;
        set
        {
            field = value;
            AnnounceCurrentPage();
        }
    }

    /// <summary>The page that was open before <see cref="CurrentPage"/>, or null.</summary>
    public JournalPage? previousPage { get; private set; }

    protected override string OpenSound => "sound_BookOpen";
    protected override string CloseSound => "sound_Confirm";

    /// <summary>Opens the journal over the current screen, at the page where it was left.</summary>
    public override void Open()
    {
        if (IsOpen) return;

        openToggle.SetState(true);
        base.Open();
        book.Open();
    }

    /// <summary>Closes the journal and uncovers the screen from which it was opened.</summary>
    public override void Close()
    {
        if (!IsOpen) return;

        openToggle.SetState(false);
        base.Close();
        book.Close();
    }

    /// <summary>Turns to the page with a name. Does nothing if there is none.</summary>
    public void SetCurrentPage(string pageName) =>
        SetCurrentPageIfAny(pages.FirstOrDefault(page => page.Name == pageName));

    /// <summary>Turns to the page of a place. Does nothing if there is none.</summary>
    public void SetCurrentPage(LocationTemplate location) => SetCurrentPageIfAny(FindPage(location));

    /// <summary>Returns whether the player has the journal, and a page about a place in it.</summary>
    public bool HasPage(LocationTemplate location) =>
        hasJournal.Evaluate() && FindPage(location) is { IsAvailable: true };

    /// <summary>Turns to a page. While the journal is closed, it is simply the page at which it opens next.</summary>
    public void SetCurrentPage(JournalPage page)
    {
        if (!page.IsAvailable) Log.Warning($"Set a page which is not available yet... {page.Name}");

        if (Active)
        {
            OpenPage(page);
            return;
        }

        CurrentPage.Active = false;
        page.Active = true;
        CurrentPage = page;
    }

    /// <summary>Turns to a page. Refuses if it has done so less than 0.3 seconds ago.</summary>
    public void OpenPage(JournalPage page)
    {
        if (page == CurrentPage)
        {
            focusGroup.defaultElement = page.GetDefaultElement();
            book.ShowAtOnce(page);
            return;
        }

        if (_lastTimeOfOpeningAPage > Clock.UnscaledTime)
        {
            ScriptableEvent.TryInvoke("event_OnTriedToFoldButCant");
            return;
        }

        _lastTimeOfOpeningAPage = Clock.UnscaledTime + _TIME_THRESHOLD;
        int distance = GetPagesDistance(CurrentPage, page);
        book.FinishTurning();
        previousPage = CurrentPage;
        CurrentPage = page;
        focusGroup.defaultElement = page.GetDefaultElement();
        bool fast = Math.Abs(distance) > 1;
        if (distance > 0) RightFlip(fast);
        else if (distance < 0) LeftFlip(fast);
        UISounds.Play(fast ? "sound_Tab" : "sound_PageTurn");
        book.RefreshTabs();
        ScriptableEvent.TryInvoke("event_OnFolded");
    }

    /// <summary>Turns to the next page that the player may see; from the last one to the first.</summary>
    public void OpenNextPage()
    {
        if (TryGetNextIndex(out int index)) OpenPage(pages[index]);
    }

    /// <summary>Turns to the previous page that the player may see; from the first one to the last.</summary>
    public void OpenPreviousPage()
    {
        if (TryGetPreviousIndex(out int index)) OpenPage(pages[index]);
    }

    /// <summary>Turns to the beginning of the next chapter; from the last one to the first.</summary>
    public void OpenNextChapter()
    {
        int current = GetIndexOfPage(CurrentPage);
        var chapters = chapterPages;
        if (chapters.Length == 0) return;

        OpenPage(chapters.FirstOrDefault(page => GetIndexOfPage(page) > current) ?? chapters[0]);
    }

    /// <summary>Turns to the beginning of this chapter, or from there to that of the previous one.</summary>
    public void OpenPreviousChapter()
    {
        int current = GetIndexOfPage(CurrentPage);
        var chapters = chapterPages;
        if (chapters.Length == 0) return;

        OpenPage(chapters.LastOrDefault(page => GetIndexOfPage(page) < current) ?? chapters[^1]);
    }

    /// <summary>Turns to the beginning of a chapter, by its place among those that the player may see.</summary>
    public void OpenChapter(int index) => OpenPage(chapterPages[index]);

    /// <summary>Returns the first page of the chapter at which the journal is open.</summary>
    public JournalPage? GetCurrentChapter()
    {
        int current = GetIndexOfPage(CurrentPage);
        var chapters = chapterPages;
        return chapters.LastOrDefault(page => GetIndexOfPage(page) <= current) ?? chapters.FirstOrDefault();
    }

    /// <summary>Finds the page that follows the current one, among those that the player may see.</summary>
    public bool TryGetNextIndex(out int index)
    {
        int start = GetIndexOfPage(CurrentPage);
        return TryFindAvailable(Enumerable.Range(start + 1, pages.Length), out index);
    }

    /// <summary>Finds the page that precedes the current one, among those that the player may see.</summary>
    public bool TryGetPreviousIndex(out int index)
    {
        int start = GetIndexOfPage(CurrentPage) + pages.Length;
        return TryFindAvailable(Enumerable.Range(1, pages.Length).Select(step => start - step), out index);
    }

    /// <summary>Returns a page's place in the book, or a fallback for one that is not in it.</summary>
    public int GetIndexOfPage(JournalPage? page, int fallback = 0)
    {
        int index = Array.IndexOf(pages, page);
        return index < 0 ? fallback : index;
    }

    /// <summary>Returns how many leaves lie between two pages: positive towards the end of the book.</summary>
    public int GetPagesDistance(JournalPage from, JournalPage to)
    {
        int direction = 0;
        int sum = 0;
        foreach (var page in pages.Where(static page => page.IsAvailable))
        {
            sum += direction;
            if (page == from)
            {
                if (direction != 0) break;
                direction = 1;
            }
            if (page == to)
            {
                if (direction != 0) break;
                direction = -1;
            }
        }
        return sum;
    }

    /// <summary>Turns a leaf towards the end of the book.</summary>
    public void RightFlip(bool fast) => book.Turn(forwards: true, fast);

    /// <summary>Turns a leaf towards the beginning of the book.</summary>
    public void LeftFlip(bool fast) => book.Turn(forwards: false, fast);

    /// <summary>Returns how many things in the journal the player has not seen yet.</summary>
    public int CountNew()
    {
        int count = 0;
        foreach (var page in pages) count += page.CountNew();
        return count;
    }

    /// <summary>
    /// Brings all pages up to date, and rasterizes their letters and pictures. Call it behind a loading screen, so that
    /// the journal can then open and turn at once. Does nothing before the player has the journal.
    /// </summary>
    public async Task Prepare()
    {
        if (!hasJournal.Evaluate()) return;

        book.FitOnCanvas();
        await Task.WhenAll(pages.Where(static page => page.IsAvailable).Select(PreparePage));
        await PicturePreloader.Preload(this);

        static async Task PreparePage(JournalPage page)
        {
            try
            {
                await page.Prepare();
            }
            catch (Exception error)
            {
                throw new InvalidOperationException($"{page.Name} cannot be shown: {error.Message}", error);
            }
        }
    }

    /// <summary>
    /// Begins with what takes longest in <see cref="Prepare"/>, the photographs of the places. Call it when the player
    /// has the time, as in the main menu. Does nothing before the player has the journal.
    /// </summary>
    public void PrepareAhead()
    {
        if (!hasJournal.Evaluate()) return;

        book.FitOnCanvas();
        foreach (var page in pages.OfType<LocationPage>().Where(static page => page.IsAvailable)) page.BeginPhoto();
    }

    protected override void Setup()
    {
        base.Setup();
        LocationLoading.OnSettingOff += SetCurrentPage;
    }

    protected override void Dispose()
    {
        base.Dispose();
        LocationLoading.OnSettingOff -= SetCurrentPage;
    }

    protected override void OnShown()
    {
        AnnounceCurrentPage();
        book.RefreshTabs();
        if (CurrentPage.IsAvailable) OpenPage(CurrentPage);
        else OpenNextPage();
        LocalizationManager.onLanguageChanged += OnLanguageChanged;
    }

    protected override void OnHidden()
    {
        LocalizationManager.onLanguageChanged -= OnLanguageChanged;
        book.FinishTurning();
        CurrentPage.Active = false;
        previousPage?.Active = false;
        openToggle.SetState(false);
    }

    /// <summary>Finds the page of a place, whatever the case of its name.</summary>
    JournalPage? FindPage(LocationTemplate location)
    {
        string path = location.GetJournalPagePath();
        return Array.Find(pages, page => page.Name.Equals(path, StringComparison.OrdinalIgnoreCase));
    }

    void SetCurrentPageIfAny(JournalPage? page)
    {
        if (page is not null) SetCurrentPage(page);
    }

    void AnnounceCurrentPage()
    {
        canFoldLeft.SetState(TryGetPreviousIndex(out int previous) && pages[previous] != CurrentPage);
        canFoldRight.SetState(TryGetNextIndex(out int next) && pages[next] != CurrentPage);
        OnCurrentPageChanged.InvokeSafely(this);
    }

    void OnLanguageChanged() => CurrentPage.ApplyContent();

    /// <summary>Finds the first available page among places in the book, which count on past its end.</summary>
    bool TryFindAvailable(IEnumerable<int> places, out int index)
    {
        foreach (int place in places)
        {
            index = place % pages.Length;
            if (pages[index].IsAvailable) return true;
        }
        index = 0;
        return false;
    }

    /// <summary>A navigation strategy that asks the open page, and otherwise picks the nearest element.</summary>
    sealed class PageNavigation(JournalUIManager journal) : GetNextDirection
    {
        public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
            journal.CurrentPage.GetNextElement(NavigatableBase.CalculateMoveDirection(data.direction))
                ?? base.GetNextNavigatable(data);
    }
}
