using Engine;

namespace Game;

/// <summary>Stands up at the edge of the map as soon as the player looks at a place, and tells of the last one.</summary>
public sealed class PlaceDetails : Panel
{
    readonly Title title = new() { Grow = 1 };
    readonly BodyText description = new();
    readonly SmallText forecast = new(), closed = new(Text.Key("Map_Closed")) { Colour = UIColours.Warning, Weight = FontWeight.Bold };
    readonly Image weather = new() { Size = new(56, 56) };

    PlaceButton? shown;

    public PlaceDetails()
    {
        (Anchor, Offset, Width, Active) = (Anchors.Bottom, new(0, 46), 620, false);
        Add(new Column
        {
            Anchor = Anchors.StretchHorizontal, Padding = new(32, 24), Spacing = 6, Align = Anchors.StretchTop,
            Children = [new Row { Align = Anchors.Left, Spacing = 16, Children = [title, weather] }, description, forecast, closed],
        });
    }

    public void Show(PlaceButton? place)
    {
        if (place is null || place == shown) return;
        if (shown is null)
        {
            weather.Picture = $"icons/weather-{WeatherManager.todaysWeather.ToString().ToLowerInvariant()}";
            forecast.Text = Text.Key($"Weather_{WeatherManager.todaysWeather}_Forecast");
            this.Unfold();
        }
        shown = place;
        (forecast.Active, closed.Active) = (place.Interactable, !place.Interactable);
        title.Text = place.Text;
        description.Text = Text.Key($"location_{place.Name}_Description");
    }

    /// <summary>Until the next visit to the map.</summary>
    public void Hide()
    {
        shown = null;
        Active = false;
    }
}
