using Engine;

namespace Framework;

/// <summary>
/// A watcher of a number or colour that is computed from the game's state. It caches the value and calls a listener,
/// once at creation and then at the end of each frame in which the value changed, until it is disposed. It converts
/// implicitly to its last value.
/// </summary>
public sealed class SetupUpdatable<T> : FormulaHolder
{
    readonly Formula formula;
    readonly Func<Formula, T> valueGetter;
    readonly Func<T, T, bool> areEqual;
    Action<T>? onValueChanged;
    T currentValue;

    /// <param name="valueGetter">Reads today's value from the holder's copy of the formula.</param>
    public SetupUpdatable(
        Formula formula, Func<Formula, T> valueGetter, Func<T, T, bool> areEqual, Action<T>? listener)
    {
        this.formula = formula;
        this.valueGetter = valueGetter;
        this.areEqual = areEqual;
        onValueChanged = listener;

        Watch(formula);
        currentValue = valueGetter(WatchedFormula!);
        UpdateCallbacks();
    }

    public static implicit operator T(SetupUpdatable<T> holder) => holder.currentValue;

    public override void Dispose()
    {
        base.Dispose();
        onValueChanged = null;
    }

    public override string ToString() => formula.ToString();

    protected override bool Reevaluate()
    {
        T value = valueGetter(WatchedFormula!);
        if (areEqual(value, currentValue)) return false;

        currentValue = value;
        return true;
    }

    protected override void UpdateCallbacks() => onValueChanged.InvokeSafely(currentValue, this);
}
