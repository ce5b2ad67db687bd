using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Everything that is drawn for one sale bubble: its card above the visitor's head, and at most one callout above that,
/// which is a bark, the large offer or the visitor's sum. The <see cref="SaleBubbleLayer"/> says where they go.
/// </summary>
public sealed class SaleBubbleView : UIObject
{
    const float HeadHeight = 1.6f;          // metres above the feet, clear of the tallest hat
    const float MinBarkSeconds = 2.6f;      // enough to read a bark
    const float HurriedBarkSeconds = 1.8f;  // for a bark that keeps the large offer waiting
    const float TakingsSeconds = 1.25f;

    static readonly Vector2 fallbackTakingsOffset = new(0, -72);

    readonly PopTransition cardPop = new(openSeconds: 0.55f, closeSeconds: 0.48f);
    readonly PopTransition calloutPop = new(openSeconds: 0.36f, closeSeconds: 0.22f);

    // A new bark is measured on the spare card while the last one is still closing.
    readonly BarkCard[] barks = [new(), new()];
    readonly TakingsTag takings = new();

    SceneObject? speaker;
    Vector3 head;
    UIObject? wantedCallout;
    bool isBarkEnded;

    public SaleBubbleView(string name) : base(name)
    {
        Size = default;
        Active = false;
        Card.Add(Offer.SmallButton);

        // Only offers take the pointer. Everything else lets the player drag the view.
        Children = [Card, .. barks, takings, Offer.LargeCard];
        foreach (var image in GetAll<Image>()) image.IsHitTarget = false;
    }

    public SaleBubbleCard Card { get; } = new();
    public OfferView Offer { get; } = new();

    /// <summary>The bark, large offer or sum that is above the bubble, or null.</summary>
    public UIObject? Callout { get; private set; }

    /// <summary>The game time in seconds at which the bubble last asked for a new callout.</summary>
    internal double CalloutTime { get; private set; }

    /// <summary>Whether the bubble asks for the large offer above it, to which all other callouts give way.</summary>
    internal bool WantsLargeOffer => wantedCallout == Offer.LargeCard;

    double CalloutAge => Clock.Time - CalloutTime;

    /// <summary>Pops the empty bubble up above a visitor.</summary>
    public void Open(SceneObject visitor)
    {
        speaker = visitor;
        Active = true;
        cardPop.IsOpening = true;
        cardPop.ApplyTo(Card);
        Card.ShowArrival();
    }

    /// <summary>Lets the bubble and its bark shrink away. A sum goes on rising.</summary>
    public void Close()
    {
        cardPop.IsOpening = false;
        if (wantedCallout != takings) wantedCallout = null;
    }

    /// <summary>Hides the bubble and its callout at once.</summary>
    public void Hide()
    {
        Active = false;
        speaker = null;
        wantedCallout = null;
        takings.Active = false;
        SwitchCallout();
        cardPop.Reset();
        calloutPop.Reset();
    }

    /// <summary>Shows a visitor's words above the bubble, in place of any that are there.</summary>
    public void ShowBark(Text text)
    {
        var spare = Callout == barks[0] ? barks[1] : barks[0];
        spare.Show(text);
        Want(spare);
        isBarkEnded = false;
    }

    /// <summary>Lets the bark go as soon as there has been time to read it.</summary>
    public void EndBark() => isBarkEnded = true;

    /// <summary>Lets the sum that the visitor has paid rise from the bubble.</summary>
    public void ShowTakings(int marks)
    {
        takings.Show(marks);
        Want(takings);
        SaleSounds.Play("sound_Takings", Card);
    }

    /// <summary>Turns the bubble into a question that the player can take up.</summary>
    public void ShowOffer()
    {
        Card.ShowQuestion();
        Offer.IsOpen = true;
        SaleSounds.Play("sound_Offer", Card);
    }

    public void HideOffer() => Offer.IsOpen = false;

    /// <summary>Moves the bubble's transitions on by one frame, and changes its callout if another is due.</summary>
    internal void Advance()
    {
        // While the bubbles are hidden, the advice screen may have moved the visitor to its own set.
        if (!IsLeaving && speaker.Exists()) head = speaker.Position + new Vector3(0, HeadHeight, 0);

        bool wasClosed = cardPop.IsClosed;
        cardPop.Advance();
        if (wasClosed && !cardPop.IsClosed) SaleSounds.Play("sound_SaleBubble", Card);

        UpdateWantedCallout();
    }

    /// <summary>Returns the space that the bubble and its wanted callout will take once both have opened.</summary>
    internal BubbleRequest GetSettledRequest(Camera? camera) => GetRequest(camera, wantedCallout, calloutRoom: 1);

    /// <summary>Returns the space that the bubble and its callout take in this frame.</summary>
    internal BubbleRequest GetCurrentRequest(Camera? camera) => GetRequest(camera, Callout, calloutPop.Room);

    /// <summary>Opens the wanted callout if there is room for it, once the last one has closed.</summary>
    internal void AdvanceCallout(bool hasRoom)
    {
        if (!hasRoom && wantedCallout is not null) GiveUpCallout();
        if (Callout != wantedCallout && calloutPop.IsClosed) SwitchCallout();

        calloutPop.IsOpening = Callout is not null && Callout == wantedCallout;
        calloutPop.Advance();
        Offer.IsLarge = Callout == Offer.LargeCard;
    }

    /// <summary>Moves the bubble and its callout to their places, and points their tails.</summary>
    internal void Place(BubblePlacement placement, Vector2 headOnCanvas)
    {
        var (bubble, callout) = placement;
        Card.Offset = new(bubble.Centre.X, bubble.Y);
        Card.PointAt(headOnCanvas.X - bubble.Centre.X);
        cardPop.ApplyTo(Card);

        if (takings.Active && Callout != takings) takings.Offset = Card.Offset + fallbackTakingsOffset;
        if (Callout is null) return;

        Callout.Offset = new(callout.Centre.X, callout.Y);
        if (Offer.IsLarge) Offer.LargeCard.PointAt(bubble.Centre.X - callout.Centre.X);
        calloutPop.ApplyTo(Callout);
    }

    void Want(UIObject? callout)
    {
        wantedCallout = callout;
        CalloutTime = Clock.Time;
    }

    void UpdateWantedCallout()
    {
        // Nobody can take an offer up while somebody speaks, so its button waits.
        bool isOfferDue = Offer is { IsOpen: true, IsOldest: true } && !DialogManager.IsDialogRunning;
        if (wantedCallout is BarkCard)
        {
            bool isOver = Offer.IsOpen ? CalloutAge > HurriedBarkSeconds : isBarkEnded && CalloutAge > MinBarkSeconds;
            if (isOver) wantedCallout = null;
        }

        if (wantedCallout == takings && CalloutAge > TakingsSeconds) wantedCallout = null;
        if (WantsLargeOffer && !isOfferDue) wantedCallout = null;
        if (wantedCallout is null && isOfferDue) Want(Offer.LargeCard);
    }

    /// <summary>Drops the wanted callout. A sum not yet seen rises from the bubble's foot instead.</summary>
    void GiveUpCallout()
    {
        if (wantedCallout == takings && Callout != takings)
        {
            takings.Active = true;
            takings.Alpha = 1;
            takings.LocalScale = Vector3.One;
        }

        wantedCallout = null;
    }

    void SwitchCallout()
    {
        Callout?.Active = false;
        Callout = wantedCallout;
        Callout?.Active = true;
    }

    BubbleRequest GetRequest(Camera? camera, UIObject? callout, float calloutRoom)
    {
        var viewport = camera?.ToViewport(head).AsVector2() ?? new(0.5f);
        return new(
            Head: ScreenToLocal(viewport * Screen.Size),
            Size: Card.Rectangle.Size,
            Room: cardPop.Room,
            CalloutSize: callout?.Rectangle.Size ?? default,
            CalloutRoom: callout is null ? 0 : calloutRoom,
            IsOffer: callout == Offer.LargeCard);
    }
}
