using Engine;

namespace Game;

/// <summary>
/// The panel at the bottom of the map that describes the place focused last: its name, its description, and the weather
/// forecast or a note that it is closed.
/// </summary>
public sealed class PlaceDetails : Panel
{
    readonly Title title = new() { Grow = 1 };
    readonly Image weatherIcon = new() { Size = new(56, 56) };
    readonly BodyText description = new();
    readonly SmallText forecast = new();
    readonly SmallText closed = new(Text.Key("Map_Closed")) { Colour = UIColours.Warning, Weight = FontWeight.Bold };

    PlaceButton? shownPlace;

    public PlaceDetails()
    {
        Anchor = Anchors.Bottom;
        Offset = new(0, 46);
        Width = 620;
        Active = false;

        var heading = new Row { Align = Anchors.Left, Spacing = 16, Children = [title, weatherIcon] };
        Add(new Column
        {
            Anchor = Anchors.StretchHorizontal, Padding = new(32, 24), Spacing = 6, Align = Anchors.StretchTop,
            Children = [heading, description, forecast, closed],
        });
    }

    /// <summary>Shows the details of a place, unfolding the panel if it was hidden. Null keeps what is shown.</summary>
    public void Show(PlaceButton? place)
    {
        if (place is null || place == shownPlace) return;

        if (shownPlace is null)
        {
            var weather = WeatherManager.todaysWeather;
            weatherIcon.Picture = $"icons/weather-{weather.ToLowerName()}";
            forecast.Text = Text.Key($"Weather_{weather}_Forecast");
            this.Unfold();
        }

        shownPlace = place;
        title.Text = place.Text;
        description.Text = Text.Key($"location_{place.Name}_Description");
        forecast.Active = place.Interactable;
        closed.Active = !place.Interactable;
    }

    /// <summary>Hides the place details panel until a place is shown again.</summary>
    public void Hide()
    {
        shownPlace = null;
        Active = false;
    }
}
