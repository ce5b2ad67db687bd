namespace Game;

/// <summary>A setting that holds a T. The first value always takes effect, later ones when they differ from the one before.</summary>
public abstract class BaseSettingValue<T> : BaseSettingBehavior
{
    /// <summary>False until the start has come to it.</summary>
    public bool HasValue { get; private set; }

    public T Value
    {
        get;
        set
        {
            var valid = Validate(value);
            if (HasValue && EqualityComparer<T>.Default.Equals(valid, field)) return;
            (field, HasValue) = (valid, true);
            SettingsManager.SettingsChanged = true;
            OnValueChanged();
            InvokeChange();
        }
    } = default!;

    public sealed override string ToSavableString() => Format(Value);

    public sealed override bool TryAssignFromString(string text)
    {
        if (!TryParse(text, out var value)) return false;
        Value = value;
        return true;
    }

    public sealed override bool IsCurrentValue(string text) =>
        TryParse(text, out var value) && Format(Validate(value)).Equals(ToSavableString(), StringComparison.OrdinalIgnoreCase);

    protected abstract string Format(T value);
    protected abstract bool TryParse(string text, out T value);

    /// <summary>The nearest value that is possible.</summary>
    protected virtual T Validate(T value) => value;

    /// <summary>Makes the value felt.</summary>
    protected virtual void OnValueChanged() { }

    /// <summary>For when something else has changed that matters to it: it takes effect again, though it may be the same.</summary>
    protected void Reassign(T value)
    {
        if (!HasValue) return;
        HasValue = false;
        Value = value;
    }
}
