namespace Game;

/// <summary>Base class of the debug menu's entries that hold a value for the tester to change.</summary>
public abstract class DebugUIEntryInput<T> : DebugUIEntry
{
    /// <summary>Whether every change of the value is applied at once, without a button.</summary>
    public bool autoApply;

    /// <summary>Called with the value when the entry is applied, after <see cref="DebugUIEntry.OnApply"/>.</summary>
    public Action<T>? OnApplyWithValue;

    /// <summary>Returns the allowed value that is closest to a new one. Null allows every value.</summary>
    public Func<T, T>? Validate;

    public virtual T Value { get; set; } = default!;

    /// <summary>Corrects the new value, applies it if that needs no button, and announces it.</summary>
    public override void OnValueChanged()
    {
        if (Validate is not null) Value = Validate(Value);
        if (autoApply) Apply();
        base.OnValueChanged();
    }

    public override void Apply()
    {
        base.Apply();
        OnApplyWithValue?.Invoke(Value);
    }
}

/// <summary>An entry of the debug menu with a number that is set by a slider.</summary>
public class DebugUIEntryFloat : DebugUIEntryInput<float>
{
    public float min, max = 1;

    /// <summary>Whether the slider offers whole numbers only. Code can still set others.</summary>
    public bool wholeNumbers = true;

    public DebugUIEntryFloat() => Validate = value => value < min ? min : value > max ? max : value;
}

/// <summary>An entry of the debug menu that is a switch, which acts as soon as it is switched.</summary>
public class DebugUIEntryToggle : DebugUIEntryInput<bool>
{
    public DebugUIEntryToggle() => autoApply = true;
}
