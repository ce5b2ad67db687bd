using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component that runs a piece of advice at a place: it holds the request, the selected book and the result. The
/// advice screen shows its state and calls its actions. Game time stands still from request to closing.
/// </summary>
public sealed class RecommendationManager : Component
{
    /// <summary>The visitor who asks, or null if a dialogue does. Set it before starting a request.</summary>
    public Visitor? source;

    readonly ScriptableToggle recommendationState = GetRecommendationStateToggle();

    /// <summary>Raised for every answer to a request, even if the player declines.</summary>
    public static event Action? OnRecommendStatic;

    /// <summary>Raised for every successful piece of advice, once today's statistics have counted it.</summary>
    public static event Action? onRecommendSuccessStatic;

    /// <summary>Raised when a request begins, and when it has been worded again in another language.</summary>
    public static event Action? onRequestRefresh;

    /// <summary>Raised when the visitor's reply has been worded again in another language.</summary>
    public static event Action? onResultRefresh;

    /// <summary>Raised when a request begins.</summary>
    public event Action? onStartRecommendation;

    /// <summary>
    /// Raised for every answer, even if the player declines: after any sale, and before the selection is cleared.
    /// </summary>
    public event Action? onRecommend;

    /// <summary>Raised at the end of every answer, with the emotion that the visitor shows.</summary>
    public event Action<RecommendationResultEmotion>? OnEmotion;

    /// <summary>Raised after another shelf position, or none, has been selected.</summary>
    public event Action? onSelectedBookChanged;

    /// <summary>The manager of the current place, or null in other scenes.</summary>
    public static RecommendationManager? Instance { get; private set; }

    /// <summary>The request on the screen, or null while the screen is closed.</summary>
    public RecommendationRequest? request { get; private set; }

    /// <summary>The result of the last answer. It stays until the next request begins.</summary>
    public RecommendationResult? testResult { get; private set; }

    /// <summary>The genre that the selected position held when it was selected, or <c>None</c>.</summary>
    public Genre genre { get; private set; } = Genre.None;

    /// <summary>Whether a request is on the screen that has not been answered yet.</summary>
    public bool IsAwaitingAnswer => request is not null && testResult is null;

    /// <summary>The shelf position that the player has selected, or null.</summary>
    public BookInShelf? SelectedBook
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            genre = value?.Genre ?? Genre.None;
            RefreshSelection();
            if (genre is not Genre.None) ScriptableEvent.TryInvoke("event_OnSelectedBookChangedToBook");
        }
    }

    /// <summary>Returns the toggle that is on from the start of a request until its screen is closed.</summary>
    public static ScriptableToggle GetRecommendationStateToggle() =>
        CMSManager.Get<ScriptableToggle>("toggle_Recommendation Start End");

    /// <summary>Opens the advice screen with a request.</summary>
    public void RequestAndStart(RecommendationRequest newRequest)
    {
        SelectedBook = null;
        request = newRequest;
        testResult = null;

        recommendationState.SetState(true);
        onStartRecommendation.InvokeSafely(this);
        onRequestRefresh.InvokeSafely(this);
        source.Alive?.animator.UsesScaledTime = false;
    }

    /// <summary>Forgets the last answer, as before a request that may turn out to be impossible.</summary>
    public void ForgetResult()
    {
        if (request is null) testResult = null;
    }

    /// <summary>Answers the request with the selected book. Does nothing without one, or after an answer.</summary>
    public void Recommend()
    {
        if (!IsAwaitingAnswer || SelectedBook is not { } position) return;

        var context = new RequestContext(request!, source);
        context.SetBookProfile(position.GetBookId, position.Genre);
        testResult = context.GetResult();
        testResult.Invoke(this);
    }

    /// <summary>Declines to recommend a book. Does nothing after an answer.</summary>
    public void Abort()
    {
        if (!IsAwaitingAnswer) return;

        testResult = new RequestContext(request!, source).GetResult();
        SelectedBook = null;
        testResult.Invoke(this);
    }

    /// <summary>Closes the screen and lets the day go on. Does nothing until the request has been answered.</summary>
    public void Close()
    {
        if (!IsAwaitingAnswer) End();
    }

    /// <summary>Announces the current selection again, as if it had just been made.</summary>
    public void RefreshSelection() => onSelectedBookChanged.InvokeSafely(this);

    internal void RaiseRecommendSuccess() => onRecommendSuccessStatic.InvokeSafely(this);

    internal void RaiseRecommend()
    {
        onRecommend.InvokeSafely(this);
        OnRecommendStatic.InvokeSafely(this);
    }

    internal void InvokeEmotion(RecommendationResultEmotion emotion) => OnEmotion.InvokeSafely(emotion, this);

    protected override void OnEnabled()
    {
        Instance = this;
        LocalizationManager.onLanguageChanged += Refresh;
    }

    protected override void OnDisabled()
    {
        LocalizationManager.onLanguageChanged -= Refresh;
        End();
        if (Instance == this) Instance = null;
    }

    /// <summary>Closes the screen whether or not the request was answered, as when the place is left.</summary>
    void End()
    {
        if (request is null) return;

        SelectedBook = null;

        // Whoever listens to the toggle still finds the visitor who asked.
        recommendationState.SetState(false);
        source.Alive?.animator.UsesScaledTime = true;
        source = null;
        request = null;
    }

    /// <summary>Words the reply, or else the request, again in the language that the player has just chosen.</summary>
    void Refresh()
    {
        if (request is null) return;

        if (testResult is not null)
        {
            testResult = testResult.Regenerate();
            onResultRefresh.InvokeSafely(this);
        }
        else
        {
            request = request.Regenerate();
            onRequestRefresh.InvokeSafely(this);
        }

        RefreshSelection();
    }
}
