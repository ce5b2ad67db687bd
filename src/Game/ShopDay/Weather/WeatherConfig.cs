using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Saved by its number.</summary>
public enum Weather { Sunny, Fog, Rain, Snow, Storm }

/// <summary>A weather that a day can have.</summary>
public sealed class WeatherConfig : Asset
{
    public Weather weather;
    public Conditional weatherCondition = (Condition)true;
    public DynamicFloat weatherWeight = 1;

    /// <summary>The same for a day in every playing of a run, so that it can be forecast.</summary>
    public static bool TryGetWeatherOnDay(Date date, [NotNullWhen(true)] out WeatherConfig? config) => CMSManager.TryGetWeightedAtomBySeed(
        it => it.weatherCondition.EvaluateWithParameters(date), it => (int)MathF.Round(it.weatherWeight.GetPercentage(date)), Rng.Hash(date.ToSeed()), out config);
}
