using Engine;
using Framework;

namespace Game;

/// <summary>Dialogue commands and functions about the weather and the light of the day.</summary>
public static class WeatherCommands
{
    /// <summary>The time of day, from 0 to 1, towards which the light moves in a scene.</summary>
    const float EveningTime = 0.85f;

    /// <summary>Returns the time of day that the light shows, from 0 in the morning to 1 at night.</summary>
    [DialogueFunction]
    public static float GetTimeOfDayNormalized() => GameWorldTimeManager.CurrentTimeNormalized;

    /// <summary>Sets the time of day that the light shows, from 0 in the morning to 1 at night.</summary>
    [DialogueCommand]
    public static void SetTimeOfDayNormalized(float value) => GameWorldTimeManager.SetTime(value);

    /// <summary>Moves the light towards evening, at a rate at which a whole day takes the given seconds.</summary>
    [DialogueCommand]
    public static void StartWeatherPlayBack(float duration) =>
        GameWorldTimeManager.SetWorldTimeSmoothDurationBased(EveningTime, duration);

    /// <summary>Makes a weather today's.</summary>
    [DialogueCommand]
    public static void SetWeather([NameOf<WeatherConfig>] string weatherPath)
    {
        if (CMSManager.TryGetFirstByPath<WeatherConfig>(weatherPath, out var weather))
            WeatherManager.SetWeatherTo(weather);
        else
            Log.Warning($"Failed to load weather {weatherPath}");
    }

    /// <summary>
    /// Shows a lighting as it is at a time of day, from 0 to 1, and then does what
    /// <see cref="StartWeatherPlayBack"/> does.
    /// </summary>
    [DialogueCommand]
    public static void SetWeatherAndStartWeatherPlayBack(
        [NameOf<LightGradients>] string weatherPath, float startTime, float duration)
    {
        if (CMSManager.TryFindOrWarn<LightGradients>("lighting", weatherPath, out var lighting))
            lighting.Apply(startTime);

        StartWeatherPlayBack(duration);
    }
}
