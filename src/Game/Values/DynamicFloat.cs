using Engine;

namespace Game;

/// <summary>
/// Base class of numbers that are computed from the game's state for a given day: chances, prices, weights, counts.
/// Content writes one as <c>0.6</c> or as <c>{ "kind": "SeasonalFloat", "seasons": [1, 1.2, 1, 0.7] }</c>.
/// </summary>
public abstract class DynamicFloat : Formula
{
    /// <summary>The dynamic number's value for today, or 0 while no run is loaded.</summary>
    public float currentValue => GameState.IsSetup ? GetPercentage(Date.Today) : 0;

    public static implicit operator DynamicFloat(float value) => new ConstantDynamicFloat { value = value };

    /// <summary>
    /// Returns the dynamic number's value on a date, as a plain number and not a percentage. A kind that reads the run
    /// gives 0 while no run is loaded.
    /// </summary>
    public float GetPercentage(Date date)
    {
        try
        {
            return Calculate(date);
        }
        catch (NoRunLoadedException)
        {
            return 0;
        }
    }

    /// <summary>
    /// Creates a holder that watches the dynamic number and calls a listener with today's value, at once and after
    /// every change. The caller disposes the holder.
    /// </summary>
    public SetupUpdatable<float> Setup(Action<float>? listener) =>
        new(this, static copy => ((DynamicFloat)copy).GetPercentage(Date.Today), FloatExtensions.IsNearly, listener);

    /// <summary>Computes the value that this kind of dynamic number has on a date.</summary>
    protected abstract float Calculate(Date date);
}
