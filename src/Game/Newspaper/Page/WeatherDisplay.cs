using Engine;
using Framework;

namespace Game;

/// <summary>Tells the newspaper's readers the weather of today and of tomorrow.</summary>
public sealed class WeatherDisplay(WeatherDisplayElement todaysWeather, WeatherDisplayElement tomorrowsWeather)
    : NewspaperMember
{
    public override void UpdateDisplay()
    {
        var tomorrow = new Date(Date.Today.TotalDays + 1);
        UpdateWeatherDisplay(GetWeather(Date.Today), GetWeather(tomorrow));
    }

    public void UpdateWeatherDisplay(Weather today, Weather tomorrow)
    {
        todaysWeather.SetWeather(today);
        tomorrowsWeather.SetWeather(tomorrow);
    }

    static Weather GetWeather(Date date) => WeatherManager.GetWeatherOnDay(date)?.weather ?? Weather.Sunny;
}

/// <summary>A weather's icon beside a text about it.</summary>
public sealed class WeatherDisplayElement : Row
{
    readonly Image icon;
    readonly Label text;
    Weather weather;

    /// <param name="text">The label for the text, which comes after the icon.</param>
    /// <param name="keyFormat">The initial <see cref="KeyFormat"/>.</param>
    public WeatherDisplayElement(Label text, string keyFormat, float iconSize) : base("Weather")
    {
        this.text = text;
        KeyFormat = keyFormat;
        Spacing = 12;
        Align = Anchors.Left;
        icon = Add(new Image { Size = new(iconSize, iconSize), IsHitTarget = false });
        Add(text);
    }

    /// <summary>The key of the text, with "*" in place of the weather's name.</summary>
    public string KeyFormat
    {
        get;
        set
        {
            field = value;
            ShowText();
        }
    }

    public void SetWeather(Weather newWeather)
    {
        weather = newWeather;
        icon.Picture = weather.ToSprite();
        ShowText();
    }

    void ShowText()
    {
        text.Text = Text.Key(KeyFormat.Replace("*", weather.ToString()));
        text.Variant = Date.Today.TotalDays;        // so that neighbouring days have different wordings
    }
}
