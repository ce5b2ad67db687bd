namespace Framework;

/// <summary>A player setting with a typed value, which is applied when first assigned and on every change.</summary>
public abstract class BaseSettingValue<T> : BaseSettingBehavior
{
    readonly List<(object Owner, T Value)> overrides = [];

    /// <summary>Whether start-up has assigned the setting its first value.</summary>
    public bool HasValue { get; private set; }

    /// <summary>The value in effect. Assigning one makes it the player's choice, and ends all overrides.</summary>
    public T Value
    {
        get => overrides is [.., var latest] ? latest.Value : ChosenValue;
        set
        {
            var valid = Validate(value);
            bool isApplied = HasValue && AreEqual(valid, Value);
            if (!HasValue || !AreEqual(valid, ChosenValue)) SettingsManager.SettingsChanged = true;

            overrides.Clear();
            ChosenValue = valid;
            HasValue = true;
            if (!isApplied) Apply();
        }
    }

    /// <summary>The player's own value, which is the one that is saved.</summary>
    protected T ChosenValue { get; private set; } = default!;

    /// <summary>
    /// Changes the setting for a time, without changing what the player has chosen. The latest one wins.
    /// </summary>
    /// <param name="owner">The object that ends the override.</param>
    public void Override(object owner, T value) => ChangeOverrides(() =>
    {
        overrides.RemoveAll(entry => entry.Owner == owner);
        overrides.Add((owner, Validate(value)));
    });

    /// <summary>Ends an override. Does nothing if the player has changed the setting in the meantime.</summary>
    public void EndOverride(object owner) => ChangeOverrides(() => overrides.RemoveAll(entry => entry.Owner == owner));

    public sealed override string ToSavableString() => Format(ChosenValue);

    public sealed override bool TryAssignFromString(string text)
    {
        if (!TryParse(text, out var value)) return false;

        Value = value;
        return true;
    }

    public override bool IsCurrentValue(string text) =>
        TryParse(text, out var value)
        && Format(Validate(value)).Equals(Format(Value), StringComparison.OrdinalIgnoreCase);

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

    static bool AreEqual(T a, T b) => EqualityComparer<T>.Default.Equals(a, b);

    void ChangeOverrides(Action change)
    {
        var previous = Value;
        change();
        if (!AreEqual(previous, Value)) Apply();
    }

    void Apply()
    {
        OnValueChanged();
        InvokeChange();
    }
}
