namespace Framework;

/// <summary>Base class of whole numbers that are computed from the game's state for a given day.</summary>
public abstract class DynamicInt : DynamicFloat
{
    /// <summary>
    /// The value of this content-defined integer today, or 0 while no saved game is loaded.
    /// </summary>
    public new int currentValue => GameState.IsSetup ? GetInt(Date.Today) : 0;

    public static implicit operator DynamicInt(int value) => new ConstantDynamicInt { value = value };

    /// <summary>
    /// Evaluates this content-defined integer for a date. Gives 0 if it needs the state of a run and
    /// none is loaded.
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
    /// Creates a watcher of this content-defined integer, which calls a listener with the value for the current
    /// day, at once and after every change. The caller disposes the watcher.
    /// </summary>
    public SetupUpdatable<int> Setup(Action<int>? listener) =>
        new(this, static copy => ((DynamicInt)copy).GetInt(Date.Today), static (a, b) => a == b, listener);

    /// <summary>
    /// Computes the value of a content-defined integer on a date. Each subclass supplies its own calculation.
    /// </summary>
    protected abstract int CalculateInt(Date date);

    protected sealed override float Calculate(Date date) => CalculateInt(date);
}
