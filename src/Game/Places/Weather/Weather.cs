using Engine;
using Framework;

namespace Game;

/// <summary>The kinds of weather that a day can have. Saved runs store the numbers, so the order is fixed.</summary>
public enum Weather { Sunny, Fog, Rain, Snow, Storm }

/// <summary>The names and icons of the kinds of weather, and what they mean to people outdoors.</summary>
public static class WeatherHelpers
{
    /// <summary>Returns whether people open their umbrellas in a weather.</summary>
    public static bool IsWet(this Weather weather) => weather is Weather.Rain or Weather.Storm;

    /// <summary>Returns a weather's name in the current language.</summary>
    public static string Localize(this Weather weather) => $"Weather_{weather}".Localize();

    public static Picture ToSprite(this Weather weather) => $"icons/weather-{weather.ToLowerName()}";
}
