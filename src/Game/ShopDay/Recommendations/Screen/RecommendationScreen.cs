using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The modal screen on which the player answers a visitor's request: it shows the <see cref="RecommendationSet"/> and,
/// over it, the request, the selected book and then the reply.
/// </summary>
public sealed class RecommendationScreen : LocalUIManager
{
    const float FadeSeconds = 0.25f;
    const float HeadSize = 0.24f;               // of the visitor's head with some air, in screen heights

    // Seconds after the screen has changed in which its buttons wait, so that a double press decides nothing unread.
    const float GuardSeconds = 0.3f;

    readonly RawImage view = new("Shelves") { Anchor = Anchors.Fill };
    readonly BookshelfInspectorControllerPointerBased pointer = new();
    readonly BookCorners corners = new();
    readonly Modal modal = new() { Escape = EscapeResponse.PassThrough };
    readonly NavigatableGroup group = new() { resetLastOnDisable = true, cancelBehavior = null };

    // The set is seen through a camera that keeps this frame in the middle of any window.
    readonly ScreenSheet frame = new("Frame") { GrowsToFit = true };

    readonly RequestBubble bubble = new();
    readonly MoodBurst moodBurst = new();
    readonly AdviceNote hint = new(
        "Hint", new Image("icons/hand") { Height = 72 },
        new BodyText(Text.Key("Advice_Hint")) { LargeFontSize = 34 });
    readonly ReservedSpace head = new();
    readonly BookProfileSelectionDisplay selectedBook = new();
    readonly RecommendedBookDisplay recommendedBook = new();
    readonly PreviousFavoriteBookDisplay favourite = new() { Anchor = Anchors.BottomLeft, Offset = new(72, 34) };
    readonly ShelfPager pager = new();
    readonly AnswerButtons buttons;

    RecommendationSet? set;
    Tween? _fadeTween;
    double lastChangeTime;
    long? requestFrame;         // the frame in which the request is to be shown
    bool isSelectionDirty;

    public RecommendationScreen() : base("Recommendation")
    {
        buttons = new(recommend: Guarded(static manager => manager.Recommend()),
            decline: Guarded(static manager => manager.Abort()), close: Guarded(static manager => manager.Close()));
        group.onCancel = new(Guarded(static manager => manager.Close()));
        group.moveBehavior = new ButtonNavigation(buttons) { wrapAround = false };
        view.Add(pointer);
        UIObject[] parts = [hint, selectedBook, recommendedBook, favourite, pager, buttons, bubble];
        foreach (var part in parts) frame.Add(part);

        Add(modal);
        Add(group);
        Add(new Updater(this));
        Add(new GenericConditionListener(new MobileUICondition()) { onValueChanged = _ => FitRequest() });
        Add(view);
        Add(corners);
        Add(moodBurst);
        Add(head);
        Add(frame);
    }

    RecommendationManager Manager => set!.Manager;

    /// <summary>Creates the bookcases for a set, whose cursor leads on to the buttons of this screen.</summary>
    public BookcaseRow CreateBookcases()
    {
        var bookcases = new BookcaseRow { ElementBelow = buttons.Navigatable };
        bookcases.Cursor.getPointedBook = GetPointedBook;
        return bookcases;
    }

    /// <summary>Rasterizes the screen's pictures and letters. Call it behind a loading screen.</summary>
    public Task Preload()
    {
        var letters = BookProfileMap.GetAllAvailableBooks()
            .SelectMany(static book => book.GetDescriptionLocalized())
            .Distinct();
        var sample = Text.Verbatim(string.Concat(letters));
        bubble.ShowSample(sample);
        selectedBook.ShowSample(sample);
        return PicturePreloader.Preload(this);
    }

    /// <summary>Fades the screen in over a set, or out for null.</summary>
    public void HandleVisibility(RecommendationSet? shownSet)
    {
        _fadeTween?.Finish();
        if (shownSet is null) Disconnect();
        else Connect(shownSet);

        _fadeTween = shownSet is null ? this.FadeOut(FadeSeconds) : this.FadeIn(FadeSeconds);
        UISounds.Play(shownSet is null ? "sound_Fold" : "sound_Popup");
    }

    protected override void OnHidden()
    {
        _fadeTween?.Stop();
        IsLeaving = false;
        view.Target = null;
        recommendedBook.Clear();
    }

    void Connect(RecommendationSet shownSet)
    {
        set = shownSet;
        Manager.onStartRecommendation += BeginRequest;
        Manager.onSelectedBookChanged += OnSelectionChanged;
        Manager.OnEmotion += ShowAnswer;
        RecommendationManager.onRequestRefresh += QueueRequest;
        RecommendationManager.onResultRefresh += DisplayTestResult;

        Alpha = 0;
        Active = true;
        FollowSet();
    }

    void Disconnect()
    {
        Manager.onStartRecommendation -= BeginRequest;
        Manager.onSelectedBookChanged -= OnSelectionChanged;
        Manager.OnEmotion -= ShowAnswer;
        RecommendationManager.onRequestRefresh -= QueueRequest;
        RecommendationManager.onResultRefresh -= DisplayTestResult;

        AllowSelecting(false);
        set = null;
    }

    void BeginRequest()
    {
        lastChangeTime = Clock.UnscaledTime;
        AllowSelecting(true);
        recommendedBook.Clear();
        selectedBook.Clear();
        hint.Unfold(delay: FadeSeconds);
        bubble.ShowsRule = false;
        buttons.ShowChoice();
    }

    // Laying the text out waits for a later frame than the one in which the set opens.
    void QueueRequest()
    {
        bubble.Active = false;
        favourite.Active = false;
        requestFrame = Clock.Frame + 2;
    }

    // The bubble is as wide as its words, which the large UI writes larger.
    void FitRequest()
    {
        if (set is { Manager.IsAwaitingAnswer: true }) QueueRequest();
    }

    void ShowRequest()
    {
        requestFrame = null;
        head.Size = new(HeadSize * Height);
        head.Offset = FindHead();
        bubble.ShowRequest(Manager.request!);
        favourite.UpdateDisplay(Manager.request!, Manager.SelectedBook?.GetProfile());
    }

    void ShowAnswer(RecommendationResultEmotion emotion)
    {
        if (requestFrame is not null) ShowRequest();

        var result = Manager.testResult!;
        lastChangeTime = Clock.UnscaledTime;
        AllowSelecting(false);
        if (hint.Active) hint.Fold();
        selectedBook.Clear();
        recommendedBook.Present(result);
        buttons.ShowClose();
        bubble.ShowReply(result);

        moodBurst.Play(emotion, FindHead());
    }

    /// <summary>Returns where on the screen the visitor's head is, from its middle.</summary>
    Vector2 FindHead()
    {
        var position = set!.Camera.ToViewport(set.Head);
        return new Vector2(position.X - 0.5f, position.Y - 0.5f) * new Vector2(Width, Height);
    }

    void DisplayTestResult()
    {
        bubble.ShowReply(Manager.testResult!);
        recommendedBook.UpdateDisplay(Manager.testResult!);
    }

    void AllowSelecting(bool isAllowed)
    {
        pointer.Bookcases = isAllowed ? set!.Bookcases : null;
        modal.Exempt = pointer.Bookcases;
        group.defaultElement = isAllowed ? set!.FirstShelf : null;
        pager.Show(isAllowed ? set!.Pages : null);
    }

    void OnSelectionChanged()
    {
        isSelectionDirty = true;
        buttons.CanRecommend = Manager.genre != Genre.None;
    }

    /// <summary>Shows the selection, once a frame however often it has changed.</summary>
    void ApplyCurrentSelection()
    {
        isSelectionDirty = false;
        if (!Manager.IsAwaitingAnswer) return;

        var position = Manager.SelectedBook;
        bool hasBook = position is { ShouldBeVisible: true };
        bool wasShown = selectedBook is { Active: true, IsLeavingSelf: false };
        if (hasBook || wasShown) UISounds.Play(hasBook ? "sound_BookOut" : "sound_BookIn");
        if (hasBook) Tween.FinishAll(hint);
        hint.Active = !hasBook;
        bubble.ShowsRule = hasBook;
        var book = position?.GetProfile();
        selectedBook.Apply(book, Manager.genre, isOwned: Manager.request!.mentionedBooks.Contains(book));
        if (requestFrame is null) favourite.UpdateDisplay(Manager.request!, book);

        // Where the keys or the gamepad take over from the pointer.
        group.defaultElement = position?.shelf.Object.Get<NavigatableElement>() ?? set!.FirstShelf;
    }

    void FollowSet()
    {
        if (set is null) return;

        if (view.Target != set.UpdateTarget()) view.Target = set.Camera.Target;
        corners.Mark(set.Bookcases.Cursor.MarkedBook, set.Camera);
        if (Clock.Frame >= requestFrame) ShowRequest();
        if (isSelectionDirty) ApplyCurrentSelection();
    }

    /// <summary>Returns the book that the corners mark while no shelf has the focus.</summary>
    BookInShelf? GetPointedBook()
    {
        bool isUsingMouse = ControllerManager.IsUsingPointer && !ControllerManager.IsTouch;
        bool isHovering = isUsingMouse && PointerEvents.Hovered == view;
        return (isHovering ? pointer.GetBookAt(Pointer.Position) : null) ?? set?.Manager.SelectedBook;
    }

    Action Guarded(Action<RecommendationManager> action) => () =>
    {
        if (set is not null && Clock.UnscaledTime - lastChangeTime >= GuardSeconds) action(Manager);
    };

    /// <summary>A navigation strategy that moves along the answer buttons, and up from them to the shelves.</summary>
    sealed class ButtonNavigation(AnswerButtons buttons) : GetNextDirection
    {
        public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
            NavigatableBase.CalculateMoveDirection(data.direction) is MoveDirection.Up
                ? data.Group!.defaultElement
                : base.GetNextNavigatable(data);

        protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
            buttons.GetAll<NavigatableElement>();
    }

    /// <summary>Keeps the screen in step with its set, in the late update.</summary>
    sealed class Updater(RecommendationScreen screen) : Component
    {
        protected override void OnLateUpdate() => screen.FollowSet();
    }
}
