using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// What is printed on the coupon of a purchase slot: the offer's picture, texts and price, with marks for a new and for
/// a sold offer. The price is red while the player cannot pay it.
/// </summary>
public sealed class Coupon : UIObject
{
    const float Margin = 14, TextLeft = 140, TextTop = 14;
    const float LargeUIMargin = 8, LargeUITextLeft = 118;
    const float SoldTitleAlpha = 0.5f;
    const float soldDelay = 1, StampSeconds = 0.1f, NewFadeSeconds = 0.5f;
    const float PunchStrength = 0.15f, PunchSeconds = 0.3f;

    /// <summary>The size of every coupon, in canvas units.</summary>
    public static readonly Vector2 CouponSize = new(340, 218);

    readonly UIObject unlockedRoot = new("Offer") { Anchor = Anchors.Fill };

    readonly Label lockedRoot = CreateEmptyText(NoOffer);

    readonly Image colorSensitiveImage = new("kit/dot") { Anchor = Anchors.Fill, Alpha = 0.3f };

    readonly UIObject purchasableObjectAnchor = new()
    {
        Anchor = Anchors.TopLeft, Offset = new(22, -34), Size = new(106, 106),
        Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPosition(new(14, -34)), new SetScale(new(0.86f)))],
    };

    readonly Label titleText = new NameText
    {
        Name = "Title", FontSize = 27, LineSpacing = -6, Hyphenator = LocalizationManager.HyphenateTitle,
    };

    readonly Label bodyText = new SmallText
    {
        Name = "Body", Height = 0, Grow = 1, FontSize = 24, LineSpacing = -4, IsOptional = true,
    };

    readonly Label currentPriceText = new NumberText
    {
        Name = "Price", Width = 84, Align = Anchors.Centre, MinFontSize = 24, WordWrap = false,
    };

    readonly Label previousPriceText = new SmallText
    {
        Name = "PreviousPrice", Offset = new(20, 14), FontSize = 24, WordWrap = false,
        Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPositionY(20))],
    };

    readonly Label dateText = new SmallText
    {
        Name = "Date", Anchor = Anchors.TopLeft, Pivot = new(0.5f, 1), Offset = new(TextLeft / 2 - 3, -6),
        Width = TextLeft - 6, Align = Anchors.Top, FontSize = 24, WordWrap = false, IsOptional = true,
        Components =
        [
            ObjectAdjuster.ForMobileUI(
                new SetAnchoredPositionX(LargeUITextLeft / 2), new SetRectWidth(LargeUITextLeft - 16)),
        ],
    };

    readonly UIObject newGroup = new NewBadge(Text.Key("New"), largeUISize: 92)
    {
        // On the left, where the date of an older offer stands: a long title needs the whole width.
        Anchor = Anchors.TopLeft, Pivot = new(0.5f), Offset = new(50, -18),
        Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPosition(new(34, -22)))],
    };

    readonly Image soldGroup = new("kit/stamp")
    {
        Anchor = Anchors.Right, Offset = new(-20, -12), Size = new(168, 168), LocalAngles = new(0, 0, 11),
        Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPositionY(-24))],
    };

    readonly Image priceTag = new("kit/price-tag")
    {
        Anchor = Anchors.BottomLeft, Offset = new(6, 8), Size = new(128, 64),
        Components =
        [
            ObjectAdjuster.ForMobileUI(
                new SetAnchoredPosition(new(-7, 6)), new SetRectWidth(116), new SetRectHeight(82)),
        ],
    };

    PurchasableObjectInstance? shownOffer;

    public Coupon()
    {
        Anchor = Anchors.Fill;
        previousPriceText.Add(new SolidRectangle
        {
            Anchor = Anchors.StretchHorizontal, Size = new(6, 2), Colour = UIColours.Cloth,
        });
        soldGroup.Add(new NumberText(Text.Key("Newspaper_Sold"))
        {
            Width = 111, Align = Anchors.Centre, FontSize = 32, MinFontSize = 21, WordWrap = false,
            Colour = UIColours.Stamp,
        });
        purchasableObjectAnchor.Add(colorSensitiveImage);

        Add(lockedRoot);
        Add(unlockedRoot);
        unlockedRoot.Add(purchasableObjectAnchor);
        unlockedRoot.Add(new Column
        {
            Name = "Texts", Anchor = Anchors.TopLeft, Offset = new(TextLeft, -TextTop),
            Size = new(CouponSize.X - TextLeft - Margin, TextHeight), Align = Anchors.StretchTop,
            Children = [titleText, bodyText],
            Components =
            [
                ObjectAdjuster.ForMobileUI(
                    new SetAnchoredPositionX(LargeUITextLeft),
                    new SetRectWidth(CouponSize.X - LargeUITextLeft - LargeUIMargin)),
            ],
        });
        currentPriceText.Add(new DynamicFontColor(new ConditionalColor
        {
            conditional = new FuncCondition(() => shownOffer is { IsAffordable: true }, new Money(), PriceChanges),
            trueColor = UIColours.Ink, falseColor = UIColours.Warning,
        }));
        priceTag.Add(previousPriceText);
        priceTag.Add(currentPriceText);
        unlockedRoot.Add(priceTag);
        unlockedRoot.Add(dateText);

        Add(soldGroup);
        Add(newGroup);
    }

    event Action? PriceChanged;

    /// <summary>Selects which of the wordings of <see cref="NoOffer"/> this coupon has.</summary>
    public int EmptyWording
    {
        get => lockedRoot.Variant;
        set => lockedRoot.Variant = value;
    }

    /// <summary>What a coupon without an offer says, in several wordings.</summary>
    public static Text NoOffer => Text.Key("Newspaper_No_Offer");

    /// <summary>The height that an offer's title and text can take together.</summary>
    public static float TextHeight => CouponSize.Y - TextTop - Margin;

    /// <summary>The picture of the offer, or null while there is none.</summary>
    public PurchasableItemVisualizationInstance? Visual { get; private set; }

    ChangeSource PriceChanges => new(changed => PriceChanged += changed, changed => PriceChanged -= changed);

    /// <summary>Creates the text that stands on a coupon without an offer.</summary>
    public static Label CreateEmptyText(Text text) => new FillerText(text)
    {
        Anchor = Anchors.Fill, Size = new(-64, -48), Align = Anchors.Centre, FontSize = 24,
    };

    /// <summary>Shows an offer as it is now.</summary>
    public void Show(PurchasableObjectInstance offer, PurchasableObjectVisualization visualization)
    {
        titleText.Text = Text.Plain(visualization.title);
        bodyText.Text = Text.Plain(visualization.description);
        dateText.Text = Text.Computed(offer.DateText);
        dateText.Active = offer.DaysInPaper() > 0;
        currentPriceText.Text = Text.Number(offer.currentCost);
        previousPriceText.Text = Text.Number(offer.originalCost);
        previousPriceText.Active = offer.currentCost != offer.originalCost;
        currentPriceText.Offset = new(20, previousPriceText.Active ? -10 : 0);
        PriceChanged?.Invoke();
        colorSensitiveImage.Colour = visualization.keyColor;

        Tween.FinishAll(soldGroup);
        Tween.FinishAll(newGroup);
        soldGroup.Alpha = offer.bought ? 1 : 0;
        newGroup.Alpha = offer.IsNew ? 1 : 0;
        SetForSale(!offer.bought);
        SetOccupied(true);

        if (shownOffer == offer) return;

        shownOffer = offer;
        Visual?.Destroy();
        Visual = purchasableObjectAnchor.Add(new PurchasableItemVisualizationInstance(visualization.visual));
        Visual.Init(isForSale: !offer.bought);
    }

    /// <summary>Shows that there is no offer.</summary>
    public void ShowEmpty()
    {
        SetOccupied(false);
        soldGroup.Alpha = 0;
        newGroup.Alpha = 0;
        shownOffer = null;
        Visual?.Destroy();
        Visual = null;
    }

    /// <summary>Takes the price off the coupon after a purchase, and stamps it a moment later.</summary>
    public void MarkAsSold()
    {
        SetForSale(false);
        Tween.Run(newGroup, NewFadeSeconds, progress => newGroup.Alpha = MathF.Min(newGroup.Alpha, 1 - progress));
        Tween.Run(
            soldGroup, StampSeconds, progress => soldGroup.Alpha = progress, delay: soldDelay,
            done: () => soldGroup.Bounce(PunchStrength, PunchSeconds));
    }

    void SetOccupied(bool hasOffer)
    {
        unlockedRoot.Active = hasOffer;
        lockedRoot.Active = !hasOffer;
    }

    void SetForSale(bool isForSale)
    {
        titleText.Alpha = isForSale ? 1 : SoldTitleAlpha;
        bodyText.Active = isForSale;
        priceTag.Active = isForSale;
        dateText.Alpha = isForSale ? 1 : 0;
    }
}
