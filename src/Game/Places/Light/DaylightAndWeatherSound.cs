using Engine;
using Framework;

namespace Game;

/// <summary>Keeps a scene's lighting in step with the time of day, and plays the weather's ambient sound.</summary>
public sealed class DaylightAndWeatherSound : Component
{
    const string TrackName = "Weather";

    AudioEffect? currentSound;

    protected override void OnEnabled()
    {
        GameWorldTimeManager.onTimeChanged += ApplyLighting;
        WeatherManager.onWeatherChanged += ApplyWeather;
        ApplyWeather();
    }

    protected override void OnDisabled()
    {
        GameWorldTimeManager.onTimeChanged -= ApplyLighting;
        WeatherManager.onWeatherChanged -= ApplyWeather;
        ShaderManager.IsRaining = false;
        SetSound(null);
    }

    static void ApplyLighting() =>
        WeatherManager.todaysLightGradients?.Apply(GameWorldTimeManager.CurrentTimeNormalized);

    void ApplyWeather()
    {
        ApplyLighting();
        SetSound(WeatherManager.todaysLightGradients?.sound);
    }

    void SetSound(AudioEffect? sound)
    {
        if (sound == currentSound) return;

        currentSound = sound;
        if (sound is null) SceneTracks.Stop(TrackName);
        else SceneTracks.Play(TrackName, sound);
    }
}
