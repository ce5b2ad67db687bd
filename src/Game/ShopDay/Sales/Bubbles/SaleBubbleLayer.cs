using Engine;
using Framework;

namespace Game;

/// <summary>
/// The UI layer in which sale bubbles follow their visitors, clear of each other and of the HUD. It is hidden while the
/// player gives advice or listens to somebody, because the bubbles then stand still.
/// </summary>
public sealed class SaleBubbleLayer : UIObject
{
    static SaleBubbleLayer? current;

    readonly List<SaleBubbleView> openViews = [];

    /// <param name="shownWhile">The condition under which the bubbles go on.</param>
    public SaleBubbleLayer(int bubbleCount, ScriptableConditionContainer shownWhile) : base("SaleBubbles")
    {
        Anchor = Anchors.Fill;
        Views = [.. Enumerable.Range(1, bubbleCount).Select(number => Add(new SaleBubbleView($"SaleBubble_{number}")))];
        Add(new Follower(this));
        Add(new ConditionalCanvas(new ScriptableCondition { conditionContainer = shownWhile }) { disableSelf = false });
    }

    public IReadOnlyList<SaleBubbleView> Views { get; }

    /// <summary>The part of the layer that sale bubbles and their callouts never leave, in its local space.</summary>
    public Rectangle FreeArea => LocationUIManager.GetAreaInsideHud(Rectangle);

    /// <summary>
    /// Returns whether a rectangle in canvas space touches a sale bubble or a callout, so that other bubbles in the
    /// world can keep clear of them.
    /// </summary>
    public static bool Overlaps(Rectangle rectangle)
    {
        if (current is not { IsLeaving: false }) return false;

        foreach (var view in current.openViews)
        {
            if (GetCanvasBounds(view.Card, BubbleLayout.Overhang).Overlaps(rectangle)) return true;
            if (view.Callout is { } callout && GetCanvasBounds(callout, margin: 0).Overlaps(rectangle)) return true;
        }

        return false;
    }

    /// <summary>Returns the rectangle that a bubble or a callout covers when it has fully opened.</summary>
    static Rectangle GetCanvasBounds(UIObject element, float margin)
    {
        var foot = element.LocalToCanvas(default);
        float width = element.Width + 2 * margin;
        return new(foot.X - width / 2, foot.Y - margin, width, element.Height + 2 * margin);
    }

    /// <summary>Orders bubbles by the rank of their callouts: the large offer first, and then the newest.</summary>
    static int CompareCallouts(SaleBubbleView a, SaleBubbleView b) => a.WantsLargeOffer == b.WantsLargeOffer
        ? b.CalloutTime.CompareTo(a.CalloutTime)
        : b.WantsLargeOffer.CompareTo(a.WantsLargeOffer);

    void Arrange()
    {
        openViews.Clear();
        for (int i = 0; i < Views.Count; i++)
        {
            if (!Views[i].Active) continue;

            Views[i].Advance();
            openViews.Add(Views[i]);
        }

        if (openViews.Count == 0) return;

        openViews.Sort(static (a, b) => CompareCallouts(a, b));
        var camera = Camera.Main;
        var area = FreeArea;
        Span<BubbleRequest> requests = stackalloc BubbleRequest[openViews.Count];
        Span<bool> hasRoom = stackalloc bool[openViews.Count];
        Span<BubblePlacement> placements = stackalloc BubblePlacement[openViews.Count];

        for (int i = 0; i < requests.Length; i++) requests[i] = openViews[i].GetSettledRequest(camera);
        BubbleLayout.AdmitCallouts(requests, area, hasRoom);
        for (int i = 0; i < requests.Length; i++) openViews[i].AdvanceCallout(hasRoom[i]);

        for (int i = 0; i < requests.Length; i++) requests[i] = openViews[i].GetCurrentRequest(camera);
        BubbleLayout.Arrange(requests, area, placements);
        for (int i = 0; i < requests.Length; i++) openViews[i].Place(placements[i], requests[i].Head);
    }

    /// <summary>Arranges a layer of sale bubbles in each frame, after the camera has moved so that none lags.</summary>
    sealed class Follower(SaleBubbleLayer layer) : Component
    {
        protected override void OnEnabled()
        {
            current = layer;
            Frame.OnCamerasMoved += layer.Arrange;
        }

        protected override void OnDisabled()
        {
            if (current == layer) current = null;
            Frame.OnCamerasMoved -= layer.Arrange;
        }
    }
}
