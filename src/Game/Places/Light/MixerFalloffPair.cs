using Engine;
using Framework;

namespace Game;

/// <summary>Drives one parameter of the audio mixer from a curve over the time of day.</summary>
public sealed class MixerFalloffPair
{
    [MixerParameterName] public required string setting;

    /// <summary>The mixer parameter's value over the time of day from 0 to 1. Negative values count as 0.</summary>
    public Curve _curve = new([0, 0], [1, 1]);

    /// <summary>Whether the curve holds a linear gain that must be converted to decibels for the mixer.</summary>
    public bool convertToLog;

    /// <summary>Converts a linear gain, where 1 is the full volume, to decibels.</summary>
    public static float PercentToDecibel(float percent) => 20 * MathF.Log10(percent);

    internal void Apply(float perc)
    {
        float value = MathF.Max(0, _curve.Evaluate(perc));
        Mixer.TrySetParameter(setting, convertToLog ? PercentToDecibel(value) : value);
    }
}
