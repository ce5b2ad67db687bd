using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is the page of a place.</summary>
public sealed class LocationPageTemplate : JournalPageTemplate, ICrossValidatable
{
    public required LocationTemplate location;

    public override bool ShowsChallenges => true;

    public override JournalPage CreatePage() => new LocationPage(this);

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        string page = location.GetJournalPagePath();
        if (page != name) throw new ContentError($"{location.name} has the page '{page}'", $".{nameof(location)}");
    }
}

/// <summary>
/// The journal's page about a place: what it looks like, when it is busy, what has sold there, and its challenges.
/// </summary>
public sealed class LocationPage : JournalPage
{
    const float BestSellerSize = 68, MinBestSellerScale = 0.85f, MaxBestSellerScale = 1.12f;
    const float BestSellersWidth = 420, InsetMargin = 24, BestSellerGap = 24;

    readonly LocationTemplate location;
    readonly Image icon = new() { Size = new(72, 72), IsHitTarget = false };
    readonly PlacePhoto photo;
    readonly HighestGenreBooks bestSellers;
    readonly Row bestSellerRow;
    readonly TotalSoldBooksAtLocation soldBooks;
    readonly PageChallenges challenges;

    public LocationPage(LocationPageTemplate template) : base(template)
    {
        location = template.location;
        bestSellers = CreateBestSellers();
        bestSellerRow = CreateBestSellerRow();
        soldBooks = new(location);
        challenges = new(Name, room: 3);

        PlaceLeft(new Row
        {
            Height = 72, Spacing = 16, Align = Anchors.Left, Children = [icon, new Title(location.title, size: 50)],
        }, 0, 154);
        photo = PlaceLeft(new PlacePhoto(location), 4, 256);
        PlaceLeft(new Column
        {
            Width = ColumnWidth, Spacing = 4, Align = Anchors.StretchTop,
            Children =
            [
                new BodyText(location.description)
                {
                    LargeFontSize = 33, Components = [new LocalizedConditionalTextComponent()],
                },
                new SmallText(Text.Key($"{location.name}_Busy")),
            ],
        }, 0, 644);
        PlaceLeft(CreateInset("Journal_Best_Sellers", BestSellersWidth, bestSellerRow), 0, 824);
        PlaceLeft(CreateInset("Journal_Sold_Here", 268, CreateSoldBooksRow()), 436, 824);

        var heading = new PageHeading(Text.Key("Journal_Challenges"), note: challenges.CreateProgressView());
        PlaceRight(heading, 0, PageHeading.Top);
        PlaceRight(challenges, 0, 246);
    }

    public override JournalPageType PageType => JournalPageType.Location;

    public override void ApplyContent()
    {
        icon.Picture = location.GetSprite();
        photo.Refresh();
        bestSellers.Refresh();
        CloseUpBestSellers();
        soldBooks.Refresh();
        challenges.ScrollToNew();
    }

    /// <summary>Begins to take the photograph of the place, so that a later loading screen is shorter.</summary>
    public void BeginPhoto()
    {
        photo.Refresh();
        PicturePreloader.BeginRendering(photo);
    }

    public override NavigatableElement? GetDefaultElement() => challenges.GetDefaultElement();
    public override int CountNew() => challenges.CountNew();

    static Panel CreateInset(string headingKey, float width, UIObject content) => new()
    {
        Kind = PanelKind.Inset, Size = new(width, 148),
        Children =
        [
            new Column
            {
                Anchor = Anchors.Fill, Align = Anchors.TopLeft, Padding = new(InsetMargin, 16), Spacing = 4,
                Children =
                [
                    new NameText(Text.Key(headingKey)) { FontSize = 26, WordWrap = false }, content,
                ],
            },
        ],
    };

    HighestGenreBooks CreateBestSellers()
    {
        var elements = GenreUtility.All.ToDictionary(static genre => genre, CreateIcon);
        elements[Genre.None] = new SmallText(Text.Key("Journal_None_Sold"))
        {
            LargeFontSize = 30, MaxSize = new(BestSellersWidth - 2 * InsetMargin, float.PositiveInfinity),
        };
        elements[Genre.All] = new Image("icons/all-genres") { Size = new(BestSellerSize), IsHitTarget = false };
        return new()
        {
            locationTemplate = location, genreObjectDictionary = elements,
            minSize = MinBestSellerScale, maxSize = MaxBestSellerScale,
        };

        static UIObject CreateIcon(Genre genre) => new GenreIcon(genre, BestSellerSize) { IsHitTarget = false };
    }

    /// <summary>Moves the best sellers together where more than four genres have sold alike.</summary>
    void CloseUpBestSellers()
    {
        int count = bestSellerRow.Children.Count(static element => element.Active);
        float freeWidth = BestSellersWidth - 2 * InsetMargin - count * BestSellerSize;
        bestSellerRow.Spacing = count > 1 ? MathF.Min(BestSellerGap, freeWidth / (count - 1)) : BestSellerGap;
    }

    Row CreateBestSellerRow() => new()
    {
        Height = 76, Align = Anchors.Left, Components = [bestSellers],
        Children = [.. bestSellers.genreObjectDictionary.Values],
    };

    Row CreateSoldBooksRow() => new()
    {
        Height = 76, Spacing = 16, Align = Anchors.Left,
        Children =
        [
            new Image("icons/book") { Size = new(56, 56), IsHitTarget = false },
            new Title(size: 50) { Components = [soldBooks] },
        ],
    };
}
