namespace Game;

/// <summary>Base class of whole numbers that are computed from the game's state for a given day.</summary>
public abstract class DynamicInt : DynamicFloat
{
    /// <summary>The dynamic integer's value for today, or 0 while no run is loaded.</summary>
    public new int currentValue => GameState.IsSetup ? GetInt(Date.Today) : 0;

    public static implicit operator DynamicInt(int value) => new ConstantDynamicInt { value = value };

    /// <summary>
    /// Returns the dynamic integer's value on a date. A kind that reads the run gives 0 while no run is loaded.
    /// </summary>
    public int GetInt(Date date)
    {
        try
        {
            return CalculateInt(date);
        }
        catch (NoRunLoadedException)
        {
            return 0;
        }
    }

    /// <summary>
    /// Creates a holder that watches the dynamic integer and calls a listener with today's value, at once and after
    /// every change. The caller disposes the holder.
    /// </summary>
    public SetupUpdatable<int> Setup(Action<int>? listener) =>
        new(this, static copy => ((DynamicInt)copy).GetInt(Date.Today), static (a, b) => a == b, listener);

    /// <summary>Computes the value that this kind of dynamic integer has on a date.</summary>
    protected abstract int CalculateInt(Date date);

    protected sealed override float Calculate(Date date) => CalculateInt(date);
}
