using Engine;
using Framework;

namespace Game;

/// <summary>The HUD plate on which the icon of today's weather travels along a track as the visitors come.</summary>
sealed class DayProgress : HudPlate
{
    const float TrackWidth = 270, LargeTrackWidth = 180;        // a longer one would cover the wren in the large UI
    const float Padding = 80;

    /// <summary>The seconds that the last visitor of the timetable usually needs to be served.</summary>
    const float LastVisitSeconds = 15;

    /// <summary>The share of the track beyond which the icon waits until the last visitor has really left.</summary>
    const float WaitingShare = 0.96f;

    const float MaxSharePerSecond = 0.25f;

    readonly UIObject track;
    readonly Image fill = new("kit/slider-fill") { Anchor = Anchors.Fill, FillAmount = 0 };
    readonly Image icon = new() { Anchor = Anchors.Left, Pivot = new(0.5f), Size = new(54, 54) };
    float shownShare;

    public DayProgress() : this(new UIObject("DayTrack") { Size = new(TrackWidth, 20) }) { }

    DayProgress(UIObject track) : base(track)
    {
        this.track = track;
        Width = TrackWidth + Padding;
        Add(ObjectAdjuster.ForMobileUI(new SetRectWidth(LargeTrackWidth + Padding)));
        track.Add(ObjectAdjuster.ForMobileUI(new SetRectWidth(LargeTrackWidth)));
        track.Add(new Image("kit/slider-track") { Anchor = Anchors.Fill });
        track.Add(fill);
        track.Add(icon);
        Add(new Updater(this));
    }

    /// <summary>Returns how far the day has come, from 0 before the first visitor to 1 after the last.</summary>
    static float GetShare()
    {
        if (Location.Current is not { } day || day.IsTradeOver) return 1;
        if (day.currentState < LocationStateType.VisitorPhase) return 0;

        float expectedSeconds = Location.Template!.totalDuration + LastVisitSeconds;
        return MathF.Min(day.locationTime.PassedSeconds / expectedSeconds, WaitingShare);
    }

    void Show(float share)
    {
        shownShare = share;

        // In whole units, so that most frames change nothing and the UI is not drawn again.
        float x = MathF.Round(share * track.Width);
        fill.FillAmount = x / track.Width;
        icon.Offset = new(x, 0);
    }

    void ShowWeather() => icon.Picture = WeatherManager.todaysWeather.ToSprite();

    /// <summary>Keeps the day's progress plate up to date while it is shown.</summary>
    sealed class Updater(DayProgress plate) : Component
    {
        protected override void OnEnabled()
        {
            WeatherManager.onWeatherChanged += plate.ShowWeather;
            plate.ShowWeather();
            plate.Show(GetShare());
        }

        protected override void OnDisabled() => WeatherManager.onWeatherChanged -= plate.ShowWeather;

        protected override void OnLateUpdate() =>
            plate.Show(MathF.Min(GetShare(), plate.shownShare + MaxSharePerSecond * Clock.Delta));
    }
}
