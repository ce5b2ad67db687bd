using Engine;
using Framework;

namespace Game;

/// <summary>
/// The left page of the newspaper: the front page's article with its engraving, the column, tomorrow's weather and the
/// events of the coming days.
/// </summary>
public sealed class ArticlePage : Column
{
    const string WeatherName = "Weather_*", Forecast = "Weather_*_Forecast";
    const int EventDays = 4;                // from today on
    const float LargeUILineSpacing = -7;
    const float HeadlineSize = 46, HeadlineSizeBesideEngraving = 32;
    const float MaxScale = 1.2f, MinScale = 0.75f, ScaleStep = 0.05f;

    readonly Image engraving = new() { Size = new(280, 165), IsHitTarget = false };
    readonly Title headline = new() { WordWrap = true };
    readonly SmallText subheading = new();
    readonly BodyText article = new();
    readonly SmallText author = new() { Align = Anchors.TopRight };
    readonly Title columnHeading = new() { WordWrap = true };
    readonly BodyText column = new();
    readonly Column sideArticle;
    readonly UIObject freeSpace = new() { Grow = 1 };
    readonly EventSlotElement[] days =
        [.. Enumerable.Range(0, EventDays).Select(static day => new EventSlotElement(day))];
    readonly Column calendar;

    public ArticlePage() : base("Articles")
    {
        Align = Anchors.StretchTop;
        Spacing = 12;

        sideArticle = CreateColumn(columnHeading, column);
        Add(CreateRow(engraving, CreateColumn(headline, subheading)));
        Add(CreateColumn(article, author));
        Add(freeSpace);
        Add(CreateRule());
        Add(CreateRow(sideArticle, CreateForecast()));
        calendar = Add(new Column
        {
            Align = Anchors.StretchTop, Spacing = Spacing,
            Children =
            [
                CreateRule(),
                new Row { Children = days },

                // The last element, because the texts and days above have to change their sizes first.
                new UIObject
                {
                    IgnoresLayout = true,
                    Components = [ObjectAdjuster.ForMobileUI(new EventOnDo(FitOnPage), new EventOnUndo(FitOnPage))],
                },
            ],
        });
        days[^1].Add(ObjectAdjuster.ForMobileUI(new SetEnabled(false)));
        Add(new EventDisplay(days));

        Add(new ArticleDisplayManager(
            new GenericAdditiveDialogView
            {
                textTargets = { ["H1"] = headline, ["H2"] = subheading, ["Body"] = article, ["Author"] = author },
            },
            new NewspaperArticleDialogView { h1 = columnHeading, body = column })
        {
            onPrinted = ShowEngraving,
        });
        foreach (var text in (Label[])[article, column])
            text.Add(ObjectAdjuster.ForMobileUI(new SetFontSpacingLine(LargeUILineSpacing)));
    }

    /// <summary>Today's weather, for the head of the newspaper.</summary>
    public WeatherDisplayElement TodaysWeather { get; } =
        new(new NameText { FontSize = 25 }, WeatherName, iconSize: 40);

    /// <summary>The height that the texts leave empty.</summary>
    public float FreeHeight => freeSpace.Height;

    /// <summary>Whether the texts are too long for the page, even in the smallest type.</summary>
    public bool IsOverflowing => FreeHeight <= 0;

    static Column CreateColumn(params UIObject[] texts) =>
        new() { Spacing = 4, Align = Anchors.StretchTop, Children = texts };

    /// <summary>Creates a row in which a column of texts takes the width that the picture beside it leaves.</summary>
    static Row CreateRow(UIObject left, UIObject right)
    {
        (left is Column ? left : right).Grow = 1;
        return new() { Spacing = 24, Align = Anchors.TopLeft, Children = [left, right] };
    }

    static SolidRectangle CreateRule() => new() { Height = 2, Colour = UIColours.Ink };

    UIObject CreateForecast()
    {
        var heading = new NameText(Text.Key("Newspaper_Tomorrow")) { FontSize = 25 };
        var forecast = new WeatherDisplayElement(new SmallText { FontSize = 21, Grow = 1 }, Forecast, iconSize: 52);
        Add(new WeatherDisplay(TodaysWeather, forecast));
        return new Panel
        {
            Kind = PanelKind.Inset, Width = 250,
            Components =
            [
                ObjectAdjuster.ForMobileUI(
                    new SetRectWidth(210),
                    new EventOnDo(() => forecast.KeyFormat = WeatherName),
                    new EventOnUndo(() => forecast.KeyFormat = Forecast)),
            ],
            Children =
            [
                new Column
                {
                    Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(18, 12), Spacing = 4,
                    Children = [heading, forecast],
                },
            ],
        };
    }

    void ShowEngraving(string mainArticle)
    {
        engraving.Picture = Engraving.FindPicture(mainArticle);
        FitOnPage();
    }

    /// <summary>
    /// Sets the texts in the largest type for which there is room. If they do not even fit in the smallest, one part
    /// after the other gives way to them.
    /// </summary>
    void FitOnPage()
    {
        bool hasEvents = Array.Exists(days, static day => !day.hasNoEntry);
        UIObject[] parts = hasEvents
            ? [author, engraving, calendar, sideArticle]
            : [calendar, author, engraving, sideArticle];
        foreach (var part in parts) part.Active = true;
        engraving.Active = engraving.Picture is not null;

        int left = 0;
        while (!TryFitTexts() && left < parts.Length) parts[left++].Active = false;
    }

    bool TryFitTexts()
    {
        for (float scale = MaxScale; scale >= MinScale; scale -= ScaleStep)
        {
            SetTextSizes(scale);
            LayOut();
            if (!IsOverflowing) return true;
        }
        return false;
    }

    void SetTextSizes(float scale)
    {
        headline.FontSize = scale * (engraving.Active ? HeadlineSizeBesideEngraving : HeadlineSize);
        subheading.FontSize = scale * 26;
        article.FontSize = scale * 28;
        author.FontSize = scale * 24;
        columnHeading.FontSize = scale * 25;
        column.FontSize = scale * 25;
    }
}
