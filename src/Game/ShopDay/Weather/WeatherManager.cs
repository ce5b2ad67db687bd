using Engine;

namespace Game;

/// <summary>Every day has one weather, with its own light, and something that lies on the ground.</summary>
public static class WeatherManager
{
    const int AfterOtherListeners = 1000;
    static int today;                           // whose weather it is: when a day begins, the calendar is ahead of it

    /// <summary>Also when a new day has the same weather as the last one: its light may be another.</summary>
    public static event Action? onWeatherChanged;

    /// <summary>Nothing before the first day.</summary>
    public static WeatherConfig? todaysConfig { get; private set; }
    public static Weather todaysWeather => todaysConfig?.weather ?? Weather.Sunny;

    /// <summary>A step of the start.</summary>
    public static void InitAsync()
    {
        Date.Today.AddListener(OnDayChanged, AfterOtherListeners);
        OnDayChanged();
    }

    /// <summary>What was, is or will be.</summary>
    public static WeatherConfig? GetWeatherOnDay(Date date)
    {
        if (date.TotalDays == today && todaysConfig is not null) return todaysConfig;
        return WeatherConfig.TryGetWeatherOnDay(date, out var config) ? config : todaysConfig;
    }

    /// <summary>Until the next day.</summary>
    public static void SetWeatherTo(WeatherConfig config)
    {
        (todaysConfig, today) = (config, Date.Today.TotalDays);
        GroundCoverage.TryApplyThis();
        if (LightGradients.TryQueryThis(out var gradients)) LightGradients.currentGradient = gradients;
        onWeatherChanged.InvokeSafely(nameof(WeatherManager));
    }

    static void OnDayChanged()
    {
        DirtyTrackedValue.RefreshAll();                   // conditions answer for the new day from here on
        if ((WeatherConfig.TryGetWeatherOnDay(Date.Today, out var config) ? config : todaysConfig) is { } next) SetWeatherTo(next);
    }
}
