using Engine;

namespace Game;

/// <summary>A value in somebody's service, until it is disposed: kept ready, and told at once and then whenever it really changes.</summary>
public sealed class SetupUpdatable<T> : DirtyTrackedValue
{
    readonly IUpdatable source;
    readonly Func<T> valueGetter;
    readonly Func<T, T, bool> isSame;
    Action? report;                             // what the source calls while the value is watched
    Action<T>? onValueChanged;
    T currentValue;

    /// <param name="source">Reports when the value has to be asked for again.</param>
    public SetupUpdatable(IUpdatable source, Func<T> valueGetter, Func<T, T, bool> isSame, Action<T>? listener)
    {
        (this.source, this.valueGetter, this.isSame, onValueChanged, report) = (source, valueGetter, isSame, listener, SetDirty);
        source.Setup(report);
        currentValue = valueGetter();
        UpdateCallbacks();
    }

    public static implicit operator T(SetupUpdatable<T> holder) => holder.currentValue;

    /// <summary>The last value stays.</summary>
    public void Dispose()
    {
        if (report is null) return;
        source.Dispose(report);
        (report, onValueChanged) = (null, null);
    }

    public override string ToString() => $"{source}";

    protected override bool TryUpdateState()
    {
        if (report is null) return false;
        T value = valueGetter();
        if (isSame(value, currentValue)) return false;
        currentValue = value;
        return true;
    }

    protected override void UpdateCallbacks() => onValueChanged.InvokeSafely(currentValue, this);
}
