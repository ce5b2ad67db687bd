using Engine;
using Framework;

namespace Game;

/// <summary>
/// The page that sums up a shop day: its takings, the books sold, the good advice and what was spent. It counts them
/// up as it opens. The first press of its button finishes the counting, and the next one turns the page.
/// </summary>
public sealed class DaySums : UIObject
{
    const float PageWidth = 808, PageHeight = 878;

    /// <summary>The distance from the middle of the screen to the middle of the page, if there is room.</summary>
    const float PageOffset = 484;

    const float MinMargin = 24;

    // The steps of the opening, in seconds. The page waits until the camera has nearly made room for it.
    const float PageDelay = 0.5f;
    const float DropDelay = PageDelay + UIMotion.UnfoldSeconds, DropSeconds = 1.2f;
    const float CountDelay = DropDelay + DropSeconds, CountSeconds = 0.6f;
    const float RowsDelay = CountDelay + CountSeconds, RowSeconds = 0.15f;

    /// <summary>The shortest time between the sounds of two books landing, in seconds.</summary>
    const float MinBookSoundInterval = 0.07f;

    readonly Panel page = new("SumsPage") { Anchor = Anchors.Top, Size = new(PageWidth, PageHeight) };
    readonly Ribbon date = new(Text.None, leftPadding: 64) { Anchor = Anchors.TopLeft, Offset = new(-24, -24) };
    readonly TakingsPanel takings = new() { Anchor = Anchors.Top, Offset = new(0, -110) };
    readonly BookPiles piles = new() { Anchor = Anchors.Bottom, Offset = new(0, 188) };
    readonly DayStatisticsDisplay display = new();

    readonly SumsRow[] rows =
    [
        new("icons/book", "Day_Books_Sold", static day => day.GetBooksSold(Genre.All)),
        new("icons/heart", "Day_Good_Advice", static day => day.SuccessfullRecommendations),
        new("icons/money", "Day_Spent", static day => day.MoneySpent),
    ];

    readonly Tween opening;
    double lastBookSoundTime;

    public DaySums() : base(nameof(DaySums))
    {
        Size = new(PageWidth, 978);
        Active = false;
        Add(display);
        Add(new LargeUIScale(0.88f));
        Add(new Modal { Escape = EscapeResponse.PassThrough });

        Add(page);
        page.Add(date);
        page.Add(new PlaceAndWeatherIcons { Anchor = Anchors.TopRight, Offset = new(-36, -28) });
        page.Add(takings);
        page.Add(piles);
        page.Add(new Column { Anchor = Anchors.Bottom, Offset = new(0, 12), Children = rows });

        var turnButton = Add(new TextButton(Text.Key("Day_Turn_Page"))
        {
            Anchor = Anchors.BottomRight, MinSize = new(400, 0), IsPrimary = true, Icon = "next",
            OnSubmit = SkipOrTurn, Hotkey = new(InputActionIds.UISubmit),
        });
        turnButton.Navigatable.selectOnEnable = true;

        opening = CreateOpening();
    }

    /// <summary>Whether the player has turned the page since it was last shown.</summary>
    public bool IsTurned { get; private set; }

    /// <summary>
    /// Fills the hidden page with every glyph and picture that it will need in the evening, so that they are rasterized
    /// with the rest of the screen while the place's scene loads.
    /// </summary>
    public void Prepare(LocationTemplate location)
    {
        var sample = new DayData { weather = WeatherManager.todaysWeather };
        sample.AddLocationVisited(location);
        page.GetInChildren<PlaceAndWeatherIcons>()!.Apply(sample);
        date.Title.Text = Text.Date(Date.Today);

        foreach (var label in page.GetAll<NumberText>()) label.Text = Text.Plain("+0123456789");
        takings.Prepare();
    }

    /// <summary>Opens the page with the record of a date.</summary>
    public void Show(Date day)
    {
        IsTurned = false;
        IsLeaving = false;
        Alpha = 1;
        Active = true;
        Offset = new(MathF.Min(PageOffset, (Canvas!.Width - PageWidth) / 2 - MinMargin), -5);

        date.Title.Text = Text.Date(new(day));
        display.ShowOnDay(day);
        page.Active = false;
        opening.Restart();
    }

    Tween CreateOpening() => new(
        this,
        [
            new(this, 0, static _ => { }) { Delay = PageDelay, OnStart = UnfoldPage },
            new(this, DropSeconds, DropBooks) { Delay = DropDelay, Ease = Easing.Linear },
            new(this, CountSeconds, takings.CountTo) { Delay = CountDelay, OnDone = CelebrateTakings },
            .. rows.Select((row, i) =>
                new Tween(this, RowSeconds, alpha => row.Alpha = alpha) { Delay = RowsDelay + i * RowSeconds }),
        ]);

    void UnfoldPage()
    {
        page.Unfold();
        UISounds.Play("sound_Popup");
    }

    void DropBooks(float progress)
    {
        int landedBefore = piles.LandedCount;
        piles.Drop(progress);

        bool isSoundDue = Clock.UnscaledTime >= lastBookSoundTime + MinBookSoundInterval;
        if (piles.LandedCount <= landedBefore || !isSoundDue) return;

        lastBookSoundTime = Clock.UnscaledTime;
        UISounds.Play("sound_BookIn");
    }

    void CelebrateTakings()
    {
        if (!takings.HasEarned) return;

        UISounds.Play("sound_Coin");
        if (!UIMotion.IsReduced) takings.Figure.Bounce(0.12f);
    }

    void SkipOrTurn()
    {
        if (!opening.IsDone)
        {
            opening.Finish();
            return;
        }

        IsTurned = true;
        UISounds.Play("sound_PageTurn");
        this.FadeOut(UIMotion.FoldSeconds);
    }
}
