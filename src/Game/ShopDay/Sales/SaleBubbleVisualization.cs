using Engine;
using Framework;

namespace Game;

/// <summary>
/// What the steps of a sale sequence want their bubble to show. A step reports at once, also what comes after its own
/// result; the <see cref="SaleBubbleTimeline"/> reads the reports and shows each when its turn has come.
/// </summary>
public sealed class SaleBubbleVisualization(SaleBubbleView view, RecommendationBubble recommendationBubble) : Component
{
    static readonly HashSet<SaleBubbleVisualization> idleRecommendationRequests = [];

    Visitor? visitor;
    Result pendingResult;
    Genre preparedGenre = Genre.None;
    Picture? selectedMiscSprite;
    Text? reply;

    /// <summary>Raised when an offer of advice begins or stops waiting for the player.</summary>
    public static event Action? onIdleRecommendationsChanged;

    /// <summary>The number of offers of advice that are waiting for the player.</summary>
    public static int IdleRecommendationRequestsCount => idleRecommendationRequests.Count;

    public SaleBubbleView View => view;

    /// <summary>Whether the visitor has bought books in this sale sequence, which go into a bag.</summary>
    public bool HasStack { get; private set; }

    /// <summary>Whether a special step is current, whose icon the bubble shows instead of a search.</summary>
    public bool MiscSale { get; private set; }

    /// <summary>Whether the sale sequence was cut short by one of its steps, without a failed search.</summary>
    public bool Aborted { get; private set; }

    /// <summary>Whether the visitor has asked for advice and has had no answer yet.</summary>
    public bool RequestRecommendation { get; private set; }

    /// <summary>Whether the player has accepted the visitor's current or last offer of advice.</summary>
    public bool UserStartedRecommendation { get; private set; }

    /// <summary>Whether the bubble has an offer of advice that the player can still accept.</summary>
    public bool IsOfferWaiting => RequestRecommendation && !UserStartedRecommendation;

    /// <summary>The marks that the visitor has brought in during this sale sequence.</summary>
    public int Takings { get; private set; }

    /// <summary>Forgets the last sale sequence and opens an empty bubble above a visitor.</summary>
    public void Init(Visitor speaker)
    {
        visitor = speaker;
        pendingResult = Result.None;
        HasStack = false;
        MiscSale = false;
        Aborted = false;
        RequestRecommendation = false;
        UserStartedRecommendation = false;
        Takings = 0;
        view.Open(speaker.Object);
    }

    /// <summary>Shows who the visitor is on the bubble's corner. Null hides the icon.</summary>
    public void SetCharacterIcon(Picture? sprite) => view.Card.SetPortrait(sprite);

    /// <summary>Reports that the visitor is still searching, which ends the last bark once it has been read.</summary>
    public void Searching()
    {
        Aborted = false;
        view.EndBark();
    }

    /// <summary>Reports a successful search.</summary>
    /// <param name="enableStack">Whether the bubble keeps a pile of books from now on.</param>
    public void SetSuccess(bool enableStack)
    {
        HasStack |= enableStack;
        pendingResult = Result.Success;
    }

    /// <summary>Reports a search in vain.</summary>
    public void SetFailure() => pendingResult = Result.Failure;

    /// <summary>Reports that the sale sequence ends without a failed search.</summary>
    public void SetAborted() => Aborted = true;

    /// <summary>Shows the genre that has just been tested or recommended.</summary>
    public void SetTested(Genre genre) => view.Card.ShowGenre(genre);

    /// <summary>Prepares a book of a genre, which drops on the bubble's pile when the success is shown.</summary>
    public void AddGenreToStack(Genre genre)
    {
        if (preparedGenre != Genre.None) Log.Warning("Preparing a genre, while another genre is already prepared");
        preparedGenre = genre;
    }

    /// <summary>Adds marks to the sum that rises from the bubble when the visitor leaves.</summary>
    public void AddTakings(int marks) => Takings += marks;

    /// <summary>Shows a short remark above the bubble. An empty text shows nothing.</summary>
    public void SetBark(string text)
    {
        if (text != "") view.ShowBark(Text.Plain(LocalizedString.RemoveTags(text)));
    }

    /// <summary>Reports that a special step has begun, and which icon stands for it.</summary>
    public void SetMiscStep(Picture? sprite)
    {
        selectedMiscSprite = sprite;
        MiscSale = true;
    }

    /// <summary>Reports that the special step is over.</summary>
    public void CompleteMiscStep() => MiscSale = false;

    /// <summary>Makes or withdraws an offer of advice, and restarts its timer.</summary>
    /// <param name="prompt">The words with which the visitor asks.</param>
    public void SetRecommendation(bool state, Text prompt)
    {
        recommendationBubble.appeared = Clock.Time;
        view.Offer.SetPrompt(prompt);
        RequestRecommendation = state;
        UserStartedRecommendation = false;
    }

    /// <summary>Reports that the player has accepted the offer, which stops waiting.</summary>
    public void StartRecommendation()
    {
        UserStartedRecommendation = true;
        RemoveFromIdleRequests();
    }

    /// <summary>Reports the end of an offer of advice, whether it was answered or left to run out.</summary>
    public void CompleteRecommendation(bool success)
    {
        RequestRecommendation = false;
        RemoveFromIdleRequests();
        if (success) SetSuccess(enableStack: true);
        else if (UserStartedRecommendation) SetFailure();

        // The screen keeps its last result, which is somebody else's if this offer ran out.
        var result = RecommendationManager.Instance?.testResult;
        bool isForThisVisitor = UserStartedRecommendation && result?.context.requester == visitor;
        reply = isForThisVisitor ? Text.Plain(LocalizedString.RemoveTags(result!.reply)) : null;
    }

    /// <summary>Returns the result that was last reported and not shown yet, and forgets it.</summary>
    public Result TakeResult()
    {
        var result = pendingResult;
        pendingResult = Result.None;
        return result;
    }

    /// <summary>Shows the visitor's reply to the player's advice above the bubble, if there is one.</summary>
    public void ShowReply()
    {
        if (reply is not null) view.ShowBark(reply);
        reply = null;
    }

    /// <summary>Shows the icon of the current special step in the bubble.</summary>
    public void ApplyMiscStepIcon() => view.Card.ShowIcon(selectedMiscSprite);

    /// <summary>Drops the prepared book on the bubble's pile, if there is one.</summary>
    public void SpawnPreparedStackObject()
    {
        if (preparedGenre != Genre.None) view.Card.Pile.Drop(preparedGenre);
        preparedGenre = Genre.None;
    }

    /// <summary>Shows the offer of advice, starts its timer, and counts it as waiting for the player.</summary>
    public void AddToIdleRequests()
    {
        view.ShowOffer();
        recommendationBubble.Object.Active = true;
        if (idleRecommendationRequests.Add(this)) onIdleRecommendationsChanged.InvokeSafely(this);
    }

    /// <summary>Takes the offer of advice away, with its timer and its hotkey.</summary>
    public void RemoveFromIdleRequests()
    {
        view.HideOffer();
        recommendationBubble.Object.Active = false;
        if (idleRecommendationRequests.Remove(this)) onIdleRecommendationsChanged.InvokeSafely(this);
    }

    /// <summary>Empties and hides the bubble at once.</summary>
    public void TurnOffVisualization()
    {
        RemoveFromIdleRequests();
        view.Hide();
        preparedGenre = Genre.None;
        visitor = null;
        reply = null;
    }

    protected override void OnDisabled()
    {
        if (idleRecommendationRequests.Remove(this)) onIdleRecommendationsChanged.InvokeSafely(this);
    }

    /// <summary>How a search or a piece of advice came out.</summary>
    public enum Result { None, Success, Failure }
}
