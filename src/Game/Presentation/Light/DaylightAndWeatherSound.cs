using Engine;

namespace Game;

/// <summary>The open sky over a scene: the light of the day falls in and passes with the hours, and the weather can be heard.</summary>
public sealed class DaylightAndWeatherSound : Component
{
    const string Track = "Weather";

    AudioEffect? sound;

    protected override void OnEnabled()
    {
        GameWorldTimeManager.onTimeChanged += ShowLight;
        WeatherManager.onWeatherChanged += ShowWeather;
        ShowWeather();
    }

    protected override void OnDisabled()
    {
        GameWorldTimeManager.onTimeChanged -= ShowLight;
        WeatherManager.onWeatherChanged -= ShowWeather;
        ShaderManager.IsRaining = false;
        Play(null);
    }

    void ShowWeather()
    {
        ShowLight();
        Play(LightGradients.currentGradient?.sound);
    }

    static void ShowLight() => LightGradients.currentGradient?.Apply(GameWorldTimeManager.CurrentTimeNormalized);

    void Play(AudioEffect? next)
    {
        if (next == sound) return;
        ITrackPlayer player = new TrackPlayerInstance(Track, next ?? sound);
        if (next is null) player.StopTrack(); else player.PlayTrack(ITrackPlayer.FADE_TIME);
        sound = next;
    }
}
