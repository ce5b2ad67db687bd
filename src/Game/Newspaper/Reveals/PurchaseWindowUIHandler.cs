using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The card that reveals what the player has bought or been given, on any screen. The first press skips the reveal to
/// its end, and the next one closes the card.
/// </summary>
public sealed class PurchaseWindowUIHandler : UIObject
{
    const float FootHeight = 116, Border = 17, RaysAlpha = 0.09f;
    const float CaptionLeft = 48, CoverSeconds = 0.25f;

    static readonly Vector2 cardSize = new(1500, 728);

    readonly Panel lootboxArea = new("Card") { Kind = PanelKind.Card, Anchor = Anchors.Fill };
    readonly SolidRectangle image = new() { Anchor = Anchors.Fill };
    readonly Ribbon ribbon = new(Text.None) { Anchor = Anchors.TopLeft, Offset = new(-24, -6) };
    readonly UIObject foot = new("Foot") { Anchor = Anchors.StretchBottom, Height = FootHeight };
    readonly TextButton confirmButton;

    readonly UIObject root = new("Reveal")
    {
        Anchor = Anchors.Fill, Size = new(-2 * Border, -Border - FootHeight),
        Offset = new(0, (FootHeight - Border) / 2),
    };

    UIObject? samples;

    public PurchaseWindowUIHandler() : base("PurchaseWindow")
    {
        Size = cardSize;
        Active = false;
        Add(new Modal());
        Add(new NavigatableGroup { resetLastOnDisable = true, onCancel = new(TryClose) });
        Add(new Member(this));

        var rays = new Image("kit/rays") { Anchor = Anchors.Fill, Fit = Fit.Cover, Alpha = RaysAlpha };
        Add(lootboxArea);
        lootboxArea.Add(new UIObject
        {
            Anchor = root.Anchor, Size = root.Size, Offset = root.Offset, ClipsChildren = true,
            Children = [image, rays],
        });
        lootboxArea.Add(root);
        lootboxArea.Add(new Image("kit/plank")
        {
            Anchor = Anchors.StretchBottom, Pivot = new(0.5f, 1), Size = new(-16, 16), Offset = new(0, FootHeight),
        });
        lootboxArea.Add(ribbon);

        lootboxArea.Add(foot);
        confirmButton = lootboxArea.Add(new TextButton(Text.Key("Continue"))
        {
            Anchor = Anchors.BottomRight, Offset = new(-52, 24), IsPrimary = true, Icon = "confirm",
            Hotkey = new(InputActionIds.UISubmit), OnSubmit = Click,
        });
        confirmButton.Navigatable.selectOnEnable = true;
    }

    /// <summary>
    /// What the player cannot use while the window is open. It fades out, as the card may not cover it.
    /// </summary>
    public UIObject[] regularArticleArea { get; set; } = [];

    /// <summary>A toggle that is on while the window is open.</summary>
    public ScriptableToggle lootboxPanelToggle { get; init; } =
        CMSManager.Get<ScriptableToggle>("toggle_PurchaseWindow");

    /// <summary>The purchase that is being revealed, or null.</summary>
    public PurchaseContext? context { get; private set; }

    /// <summary>Whether no purchase is being revealed.</summary>
    public bool IsReadyForNextPurchase => context is null;

    /// <summary>
    /// Fills a hidden part of the window with all that the reveals of some offers can show, so that it is rasterized
    /// with the rest of the screen.
    /// </summary>
    public void Prepare(IEnumerable<PurchasableObjectInstance> offers)
    {
        samples?.Destroy();
        samples = lootboxArea.Add(new UIObject("Samples") { Anchor = Anchors.Fill, Active = false });
        foreach (var offer in offers)
        {
            samples.Add(new Ribbon(Text.Plain(offer.GetVisualization().title)));
            if (offer.GetTemplate()?.uiPurchasingHandlerTemplate?.Instantiate() is not { } display) continue;

            display.Prepare(offer);
            samples.Add(display);
            samples.Add(display.Caption);
        }

        samples.LayOut();
    }

    /// <summary>Opens the window and reveals a purchase that has been paid for, or a gift.</summary>
    public void StartHandleSale(PurchaseContext purchase)
    {
        if (purchase.displayTemplate is not { } template)
        {
            purchase.delivery.HandOverRest();       // with nothing to show
            return;
        }

        context = purchase;
        FadeIn(purchase);

        var display = root.Add(template.Instantiate());
        display.Caption.Anchor = Anchors.Left;
        display.Caption.Offset = new(CaptionLeft, 0);
        foot.Add(display.Caption);
        purchase.currentState = display;
        display.StartState(purchase);
    }

    /// <summary>Skips the reveal to its end, or closes the window if it has got there. Ignored while closed.</summary>
    public void Click()
    {
        if (context?.currentState is not { } display) return;

        display.UpdateState(context);
        if (display.IsComplete) FadeOut();
        else display.UpdateState(context);
    }

    /// <summary>Skips whatever is left of the reveal and closes the window.</summary>
    public void TryClose()
    {
        if (context?.currentState is not { } display) return;

        while (!display.IsComplete) display.UpdateState(context);
        FadeOut();
    }

    void FadeIn(PurchaseContext purchase)
    {
        Tween.FinishAll(this);
        image.Colour = UIColours.DarkenForCream(purchase.GetKeyColor());
        var offer = purchase.instance;
        ribbon.Title.Text = Text.Computed(() => offer.GetVisualization().title);
        Alpha = 1;
        this.Unfold();
        FadeArticles(alpha: 0);
        lootboxPanelToggle.SetState(true);
    }

    void FadeOut()
    {
        context?.currentState?.Caption.Destroy();
        context?.currentState?.Destroy();
        context = null;
        lootboxPanelToggle.SetState(false);
        this.Fold();
        UISounds.Play("sound_Fold");
        FadeArticles(alpha: 1);
    }

    void FadeArticles(float alpha)
    {
        foreach (var area in regularArticleArea)
        {
            float start = area.Alpha;
            Tween.Run(this, CoverSeconds, progress => area.Alpha = float.Lerp(start, alpha, progress));
        }
    }

    /// <summary>
    /// The window as a part of the newspaper page, which counts its redraw as a press. It closes with its screen.
    /// </summary>
    sealed class Member(PurchaseWindowUIHandler window) : NewspaperMember
    {
        public override void UpdateDisplay() => window.Click();

        protected override void OnDisabled() => window.TryClose();
    }
}
