using Engine;

namespace Framework;

/// <summary>
/// Base class of numbers that are computed from the game's state for a given day: chances, prices, weights, counts.
/// Content writes one as <c>0.6</c> or as <c>{ "kind": "SeasonalFloat", "seasons": [1, 1.2, 1, 0.7] }</c>.
/// </summary>
public abstract class DynamicFloat : Formula
{
    /// <summary>
    /// The value of this content-defined number today, or 0 while no saved game is loaded.
    /// </summary>
    public float currentValue => GameState.IsSetup ? GetPercentage(Date.Today) : 0;

    public static implicit operator DynamicFloat(float value) => new ConstantDynamicFloat { value = value };

    /// <summary>
    /// Evaluates this content-defined number for a date, as a plain number and not a percentage. Gives 0 if it
    /// needs the state of a run and none is loaded.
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
    /// Creates a watcher of this content-defined number, which calls a listener with the value for the current
    /// day, at once and after every change. The caller disposes the watcher.
    /// </summary>
    public SetupUpdatable<float> Setup(Action<float>? listener) =>
        new(this, static copy => ((DynamicFloat)copy).GetPercentage(Date.Today), FloatExtensions.IsNearly, listener);

    /// <summary>
    /// Creates a watcher of this content-defined number as a whole one, such as a rounded one. The listener is called
    /// only when the converted value changes.
    /// </summary>
    public SetupUpdatable<int> Setup(Func<float, int> conversion, Action<int>? listener) => new(
        this,
        copy => conversion(((DynamicFloat)copy).GetPercentage(Date.Today)),
        static (a, b) => a == b,
        listener);

    /// <summary>
    /// Computes the value of a content-defined number on a date. Each subclass supplies its own calculation.
    /// </summary>
    protected abstract float Calculate(Date date);
}
