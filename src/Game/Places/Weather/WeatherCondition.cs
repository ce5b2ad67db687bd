using Engine;
using Framework;

namespace Game;

/// <summary>
/// A condition that holds on days with one of the listed weathers. Days other than today are forecast.
/// </summary>
public sealed class WeatherCondition : Condition
{
    public Weather[] _weathers = [Weather.Sunny];

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => WeatherManager.onWeatherChanged += changed,
            static changed => WeatherManager.onWeatherChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date)
    {
        if (WeatherManager.GetWeatherOnDay(date) is { } config) return _weathers.Contains(config.weather);

        Log.Warning("Could not find a weather config, this might lead to unexpected behavior and hints at a wrong "
            + "execution order?");
        return false;
    }
}
