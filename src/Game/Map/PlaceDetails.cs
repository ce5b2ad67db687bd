using Engine;
using Framework;

namespace Game;

/// <summary>
/// The panel at the bottom of the map that describes a place: today's feast or else when it is busy, what its visitors
/// want today, the weather and the fee. Its button chooses the place.
/// </summary>
public sealed class PlaceDetails : Panel
{
    const int WantedGenreCount = 3;
    const float TwoLines = 70;                  // more would cover the lowest places
    const float LargeUIShift = 140;             // off the name and the mark of the place at the bottom left

    readonly Title title = new() { Grow = 1 };
    readonly Image weatherIcon = new() { Size = new(56, 56) };
    readonly Tooltip forecast = new() { tooltipType = TooltipType.Immediate };
    readonly SmallText occasion = new()
    {
        MinFontSize = 20, Components = [new HeightSizeFitter { maxHeight = TwoLines }],
    };

    readonly Image[] wantedGenres = [.. Enumerable.Range(0, WantedGenreCount).Select(static _ => CreateIcon())];
    readonly NumberText fee = new() { FontSize = 28, WordWrap = false };
    readonly NameText closed = new(Text.Key("Map_Closed")) { Colour = UIColours.Warning, FontSize = 28 };
    readonly RoundButton journalButton;
    readonly TextButton setUp;
    readonly HotkeySubmitBehaviour setUpHotkey = new(InputActionIds.UISubmit)
    {
        conditional = static () => NavigatableBase.currentElement.Alive is not { Selected: true },
    };
    readonly Row pitch, offer;

    public PlaceDetails()
    {
        Anchor = Anchors.Bottom;
        Offset = new(0, 46);
        Width = 900;
        Active = false;
        Add(ObjectAdjuster.ForMobileUI(new SetAnchoredPositionX(LargeUIShift)));
        weatherIcon.Add(forecast);

        setUp = new TextButton(Text.Key("Map_Set_Up"))
        {
            IsPrimary = true, Icon = "confirm", OnSubmit = () => LocationButton.LoadLocation(Place!),
            Navigatable = { Priority = 1, moveBehavior = MapUIManager.MoveBehavior },

            // Whatever is highlighted takes the press itself.
            Hotkey = setUpHotkey,
        };

        journalButton = new("journal", name: "PlacePage")
        {
            Size = new(56, 56), OnSubmit = () => LocationButton.TryOpenThisInJournal(Place!),
            Navigatable = { Priority = 2, moveBehavior = MapUIManager.MoveBehavior },
        };
        journalButton.Add(new Tooltip(new TextTooltip(Text.Key("Map_Read_Page"), Text.None))
        {
            tooltipType = TooltipType.Immediate, hideIfButtonClicked = true,
        });
        pitch = new() { Align = Anchors.Left, Spacing = 10, Children = [CreateCaption("Map_Pitch"), fee] };
        offer = new()
        {
            Align = Anchors.Left, Spacing = 10,
            Children = [CreateCaption("Map_Wanted"), .. wantedGenres, new UIObject { Grow = 1 }, setUp],
        };
        Add(new Column
        {
            Anchor = Anchors.StretchHorizontal, Padding = new(32, 22), Spacing = 6, Align = Anchors.StretchTop,
            Children =
            [
                new Row { Align = Anchors.Left, Spacing = 24, Children = [title, journalButton, pitch, weatherIcon] },
                occasion,
                offer,
                closed,
            ],
        });
        setUpHotkey.hotkeyDisplay!.ShowWhile(IsSetUpNext);
        Add(new ForecastUpdater(this));
    }

    /// <summary>The place that the panel describes, or null while it is hidden.</summary>
    public LocationTemplate? Place { get; private set; }

    /// <summary>Shows the details of a place, unfolding the panel if it was hidden.</summary>
    public void Show(LocationTemplate place)
    {
        if (place == Place) return;

        bool wasHidden = Place is null;
        Place = place;
        ShowDay();
        if (wasHidden) this.Unfold();
    }

    /// <summary>Shows what the place has today, if the panel describes one.</summary>
    public void ShowDay()
    {
        if (Place is not { } place) return;

        title.Text = place.title;
        occasion.Text = GetOccasion(place);
        pitch.Active = !place.IsLocked;
        offer.Active = !place.IsLocked;
        closed.Active = place.IsLocked;
        journalButton.Active = UIManager.GetScreen<JournalUIManager>().HasPage(place);

        int price = place.GetPriceOfAttendance();
        fee.Text = price > 0 ? Text.Computed(() => price.ToMoneyString()) : Text.Key("Map_Pitch_Free");
        ShowWantedGenres(place);
    }

    /// <summary>Hides the place details panel until a place is shown again.</summary>
    public void Hide()
    {
        Place = null;
        Active = false;
    }

    /// <summary>Returns whether a press of the submit button sets up the shop, and not something else.</summary>
    bool IsSetUpNext()
    {
        var focus = NavigatableBase.currentElement.Alive is { Selected: true } element ? element.Object : null;
        return focus is null or LocationButton || focus == setUp;
    }

    static Text GetOccasion(LocationTemplate place)
    {
        if (ScheduledEvent.GetToday(place) is { } feast)
        {
            Text about = feast.tooltip.IsKeyNullOrEmpty ? Text.None : feast.tooltip;
            return Text.Key("Map_Today").With("$Event", feast.body).With("$About", about);
        }

        var busyTimes = Text.Key($"{place.name}_Busy");
        return LocationDemand.IsBusy(place) ? Text.Key("Map_Busy_Today").With("$Times", busyTimes) : busyTimes;
    }

    static Image CreateIcon() =>
        new() { Size = new(42, 42), Components = [new Tooltip { tooltipType = TooltipType.Immediate }] };

    static NameText CreateCaption(string key) => new(Text.Key(key)) { FontSize = 25, WordWrap = false };

    void ShowWeather()
    {
        var weather = WeatherManager.todaysWeather;
        weatherIcon.Picture = weather.ToSprite();
        forecast.SetTooltipAsset(
            new TextTooltip(Text.Key($"Weather_{weather}"), Text.Key($"Weather_{weather}_Forecast")));
    }

    void ShowWantedGenres(LocationTemplate place)
    {
        var genres = LocationDemand.GetWantedGenres(place).Select(static demand => demand.Genre).ToList();
        foreach (var (rank, icon) in wantedGenres.Index())
        {
            icon.Active = rank < genres.Count;
            if (!icon.Active) continue;

            icon.Picture = genres[rank].ToSprite();
            icon.Get<Tooltip>()!.SetTooltipAsset(new TextTooltip(Text.None, Text.Key($"Genre_{genres[rank]}")));
        }
    }

    /// <summary>Keeps the forecast up to date, also when the debug menu changes the weather or the day.</summary>
    sealed class ForecastUpdater(PlaceDetails details) : Component
    {
        protected override void OnEnabled()
        {
            details.ShowWeather();
            WeatherManager.onWeatherChanged += details.ShowWeather;
        }

        protected override void OnDisabled() => WeatherManager.onWeatherChanged -= details.ShowWeather;
    }
}
