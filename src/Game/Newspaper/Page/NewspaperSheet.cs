using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The newspaper on the desk: a sheet of paper with its head above two pages. A purchase opens its card over the pages.
/// </summary>
public sealed class NewspaperSheet : ScreenSheet
{
    const float HeadLine = 204;                 // from the top of the screen to the line with date, motto and price
    const float LeftEdge = 142, Crease = 882, RightEdge = 1620;

    static readonly Vector2 paperSize = new(1640, 1040);

    public NewspaperSheet() : base("Sheet")
    {
        var articles = new ArticlePage { Size = new(672, 742) };
        var folder = new NewspaperFolder
        {
            rightPage = CreateOfferPage(PurchaseWindow),
            backgroundFolded = CreatePaper(paperSize with { X = paperSize.X / 2 }),
            backgroundUnFolded = CreatePaper(paperSize),
            foregroundFolded = CreateFoldedHead(),
            foregroundUnFolded = CreateHead(),
        };
        PurchaseWindow.regularArticleArea = [articles, folder.rightPage];

        Place(new Image("mug") { Size = new(320, 280), IsHitTarget = false }, 1716, 560);
        Place(folder.backgroundFolded, 62, 20);
        Place(folder.backgroundUnFolded, 62, 20);
        Add(folder.foregroundFolded);
        Add(folder.foregroundUnFolded);
        var date = new NameText { FontSize = 25, Components = [new NewspaperDateDisplay()] };
        Place(date, LeftEdge, HeadLine);
        Place(articles.TodaysWeather, 480, HeadLine - 4);
        articles.TodaysWeather.Add(ObjectAdjuster.ForMobileUI(new SetAnchoredPositionX(560)));
        Place(articles, LeftEdge, 262);
        Place(folder.rightPage, 924, 260);
        Place(PurchaseWindow, 132, 266);
        Add(folder);
    }

    /// <summary>The window that reveals what was bought.</summary>
    public PurchaseWindowUIHandler PurchaseWindow { get; } = new();

    static UIObject CreatePaper(Vector2 visibleSize) => new("Paper")
    {
        Size = visibleSize, ClipsChildren = true,
        Children = [new Image("newspaper") { Anchor = Anchors.TopLeft, Size = paperSize, IsHitTarget = false }],
    };

    static UIObject CreateHead() => new("Head")
    {
        Anchor = Anchors.Fill,
        Children =
        [
            CreateTitle(size: 82, centre: Crease, top: 60),
            new SmallText(Text.Key("Newspaper_Motto"))
            {
                Anchor = Anchors.TopLeft, Pivot = new(0.5f, 1), Offset = new(Crease, -HeadLine),
                Components = [ObjectAdjuster.ForMobileUI(new SetEnabled(false))],       // the line is full
            },
            new NameText(Text.Key("Newspaper_Price"))
            {
                Anchor = Anchors.TopLeft, Pivot = new(1, 1), Offset = new(RightEdge, -HeadLine), FontSize = 25,
            },
        ],
    };

    static UIObject CreateFoldedHead() => new("Folded head")
    {
        Anchor = Anchors.Fill, Children = [CreateTitle(size: 52, centre: (LeftEdge + Crease) / 2, top: 84)],
    };

    static Title CreateTitle(float size, float centre, float top) => new(Text.Key("Newspaper_Title"), size)
    {
        Anchor = Anchors.TopLeft, Pivot = new(0.5f, 1), Offset = new(centre, -top),
    };

    static UIObject CreateOfferPage(PurchaseWindowUIHandler purchaseWindow) => new("Offer page")
    {
        Size = new(696, 754),
        Children =
        [
            new Title(Text.Key("Newspaper_For_Sale"), size: 31) { Anchor = Anchors.TopLeft, Offset = new(0, -4) },
            new Row
            {
                Anchor = Anchors.TopRight, Offset = new(0, 2), Spacing = 12, Align = Anchors.Right,
                Children =
                [
                    new Image("icons/cut") { Size = new(42, 42), IsHitTarget = false },
                    new SmallText(Text.Key("Newspaper_Scissors")) { FontSize = 22 },
                ],
            },
            new NewspaperShopManager(purchaseWindow) { Anchor = Anchors.Bottom },
        ],
    };
}
