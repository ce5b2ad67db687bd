using Engine;
using Framework;

namespace Game;

/// <summary>
/// Picks the weather of each new day at random and applies it, together with the day's lighting and the snow or leaves
/// on the ground.
/// </summary>
public static class WeatherManager
{
    /// <summary>The optional curve of lying snow over the days of the year, which a ground coverage replaces.</summary>
    const string GroundSnowOverTheYear = "curve_GroundSnow";

    // The day, in total days, that the current weather was set for. It lags behind the calendar during a day change.
    static int weatherDay;

    /// <summary>
    /// Raised whenever today's weather is set, also when a new day has the same weather, since its lighting may differ.
    /// </summary>
    public static event Action? onWeatherChanged;

    /// <summary>The asset of today's weather, or null before the first weather has been drawn.</summary>
    public static WeatherConfig? todaysConfig { get; private set; }

    /// <summary>The kind of today's weather; sunny before the first weather has been drawn.</summary>
    public static Weather todaysWeather => todaysConfig?.weather ?? Weather.Sunny;

    /// <summary>A lighting that is used instead of the day's own, or null.</summary>
    public static LightGradients? overrideGradient
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            onWeatherChanged.InvokeSafely(nameof(WeatherManager));
        }
    }

    /// <summary>The lighting in force: the override, or else the one picked for today.</summary>
    public static LightGradients? todaysLightGradients => overrideGradient ?? LightGradients.currentGradient;

    /// <summary>The start-up step that draws today's weather and subscribes the daily draw to the calendar.</summary>
    public static void InitAsync()
    {
        Date.Today.AddListener(OnDayChanged, SortedAction.ORDER_LAST);
        SceneLoader.OnLocationLoadingStateChanged += OnLocationLoadingStateChanged;
        OnDayChanged();
    }

    /// <summary>
    /// Returns the weather of a date: the actual one for today, the seeded draw for any other day. If no weather is
    /// possible on that date, it returns today's, which may be null.
    /// </summary>
    public static WeatherConfig? GetWeatherOnDay(Date date)
    {
        if (date.TotalDays == weatherDay && todaysConfig is not null) return todaysConfig;
        return DrawOrKeep(date);
    }

    /// <summary>Sets today's weather, which stays until the next day, and applies it at once.</summary>
    public static void SetWeatherTo(WeatherConfig config)
    {
        config.Apply();
        SetWeatherInternal(config);
    }

    /// <summary>Makes a weather today's, also in the run's record, and picks the look that goes with it.</summary>
    static void SetWeatherInternal(WeatherConfig config)
    {
        todaysConfig = config;
        weatherDay = Date.Today.TotalDays;
        DayData.Today.weather = config.weather;
        PickLook();
        onWeatherChanged.InvokeSafely(nameof(WeatherManager));
    }

    /// <summary>Picks the ground coverage and the lighting. Both may depend on the place as well as the day.</summary>
    static void PickLook()
    {
        if (CMSManager.TryGetFirstByPath<ScriptableCurve>(GroundSnowOverTheYear, out var snow))
            ShaderManager.snowFactor = snow.Evaluate(Date.Today.DayOfTheYear);

        GroundCoverage.TryApplyThis();
        if (LightGradients.TryQueryThis(out var gradients)) LightGradients.currentGradient = gradients;

        // On a day without a light of its own the last one stays. Right after the start, there is none yet.
        LightGradients.currentGradient ??= CMSManager.GetAtomsOfType<LightGradients>().FirstOrDefault();
    }

    static void OnDayChanged()
    {
        // The draw must see cached conditions that already answer for the new day.
        DirtyTrackedValue.RefreshAll();
        if ((FindWeatherOfEvening() ?? DrawOrKeep(Date.Today)) is not { } config) return;

        SetWeatherInternal(config);
    }

    /// <summary>
    /// Returns the weather of the evening to which the player comes back, because a dialogue may have changed it during
    /// the day. Returns null in a run that does not go on with an evening.
    /// </summary>
    static WeatherConfig? FindWeatherOfEvening() => DayData.Today.eveningPhase == default
        ? null
        : CMSManager.GetAtomsOfType<WeatherConfig>().FirstOrDefault(
            static config => config.weather == DayData.Today.weather);

    static void OnLocationLoadingStateChanged(SceneLoader.SceneLoadingState state)
    {
        // Scenes are built in the colours of their light, so it is picked before that.
        if (state is SceneLoader.SceneLoadingState.BeforeLoadingScene) PickLook();
        if (state is SceneLoader.SceneLoadingState.BeforeActivatingScene) todaysConfig?.Apply();
    }

    static WeatherConfig? DrawOrKeep(Date date) =>
        WeatherConfig.TryGetWeatherOnDay(date, out var config) ? config : todaysConfig;
}
