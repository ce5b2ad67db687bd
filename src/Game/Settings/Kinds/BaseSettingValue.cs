namespace Game;

/// <summary>A player setting with a typed value, which is applied when first assigned and on every change.</summary>
public abstract class BaseSettingValue<T> : BaseSettingBehavior
{
    /// <summary>Whether start-up has assigned the setting its first value.</summary>
    public bool HasValue { get; private set; }

    public T Value
    {
        get;
        set
        {
            var valid = Validate(value);
            if (HasValue && EqualityComparer<T>.Default.Equals(valid, field)) return;

            field = valid;
            HasValue = true;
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
        TryParse(text, out var value)
        && Format(Validate(value)).Equals(ToSavableString(), StringComparison.OrdinalIgnoreCase);

    protected abstract string Format(T value);
    protected abstract bool TryParse(string text, out T value);

    /// <summary>Returns the allowed value of the setting that is closest to the given one.</summary>
    protected virtual T Validate(T value) => value;

    /// <summary>Applies the setting's new value to the game.</summary>
    protected virtual void OnValueChanged() { }

    /// <summary>Validates and applies a setting's value even if unchanged, as after a change of monitor.</summary>
    protected void Reassign(T value)
    {
        if (!HasValue) return;

        HasValue = false;
        Value = value;
    }
}
