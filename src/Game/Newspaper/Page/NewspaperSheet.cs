using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The newspaper on the desk: a sheet of paper with its head above the pages. A purchase opens its card over the pages.
/// </summary>
public sealed class NewspaperSheet : UIObject
{
    const float LineY = 204;                        // of the line with date, motto and price

    static readonly Vector2 canvasSize = new(1920, 1080);
    static readonly Vector2 sheetCorner = new(62, 20), sheetSize = new(1640, 1040);

    public NewspaperSheet() : base("Sheet")
    {
        Size = canvasSize;

        var purchaseWindow = new PurchaseWindowUIHandler();
        var articles = new ArticlePage();
        var offers = CreateOfferPage(purchaseWindow);
        purchaseWindow.regularArticleArea = [articles, offers];
        var folded = CreateBackground(sheetSize with { X = sheetSize.X / 2 });
        var unfolded = CreateBackground(sheetSize);
        var head = new UIObject("Head") { Anchor = Anchors.Fill };
        var foldedHead = new UIObject("Folded head") { Anchor = Anchors.Fill };

        Add(Place(new Image("mug") { IsHitTarget = false }, 1716, 560, 320, 280));
        Add(folded);
        Add(unfolded);
        Add(Place(articles, 142, 262, 672, 742));
        Add(Place(offers, 924, 260, 696, 754));
        Add(head);
        Add(foldedHead);
        Add(Place(purchaseWindow, 132, 266, 1500, 728));

        Add(Place(new NameText { FontSize = 25, Components = [new NewspaperDateDisplay()] }, 142, LineY));
        Add(Place(articles.TodaysWeather, 480, LineY - 4));
        head.Add(new Title(Text.Key("Newspaper_Title"), size: 82)
        {
            Anchor = Anchors.TopLeft, Pivot = new(0.5f, 1), Offset = new(882, -60),
        });
        head.Add(new SmallText(Text.Key("Newspaper_Motto"))
        {
            Anchor = Anchors.TopLeft, Pivot = new(0.5f, 1), Offset = new(882, -LineY),
        });
        head.Add(new NameText(Text.Key("Newspaper_Price"))
        {
            Anchor = Anchors.TopLeft, Pivot = new(1, 1), Offset = new(1620, -LineY), FontSize = 25,
        });
        foldedHead.Add(new Title(Text.Key("Newspaper_Title"), size: 56)
        {
            Anchor = Anchors.TopLeft, Pivot = new(0.5f, 1), Offset = new(478, -80),
        });

        Add(new NewspaperFolder
        {
            rightPage = offers,
            backgroundFolded = folded, foregroundFolded = foldedHead,
            backgroundUnFolded = unfolded, foregroundUnFolded = head,
        });
        Add(new CanvasFitter(this));
    }

    static UIObject CreateBackground(Vector2 visibleSize) => new("Background")
    {
        Anchor = Anchors.TopLeft, Offset = sheetCorner * new Vector2(1, -1), Size = visibleSize, ClipsChildren = true,
        Children = [new Image("newspaper") { Anchor = Anchors.TopLeft, Size = sheetSize, IsHitTarget = false }],
    };

    static UIObject CreateOfferPage(PurchaseWindowUIHandler purchaseWindow) => new("Offer page")
    {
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

    /// <summary>Places an element by its upper left corner, in units of the whole screen.</summary>
    static T Place<T>(T element, float x, float y, float width = Auto, float height = Auto) where T : UIObject
    {
        element.Anchor = Anchors.TopLeft;
        element.Offset = new(x, -y);
        element.Size = new(width, height);
        return element;
    }

    /// <summary>Shrinks the sheet on a canvas that is too small for it.</summary>
    sealed class CanvasFitter(NewspaperSheet sheet) : Component
    {
        protected override void OnEnabled() => OnUpdate();

        protected override void OnUpdate()
        {
            var room = sheet.Canvas!.Rectangle.Size / canvasSize;
            float scale = MathF.Min(1, MathF.Min(room.X, room.Y));
            if (sheet.LocalScale.X != scale) sheet.LocalScale = new(scale);
        }
    }
}
