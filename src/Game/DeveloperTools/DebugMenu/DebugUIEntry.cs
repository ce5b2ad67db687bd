namespace Game;

/// <summary>
/// Base class of what the debug menu shows: an action or a value, with a label and a button that applies it. An entry
/// lives as long as the menu, and what it shows may change meanwhile.
/// </summary>
public abstract class DebugUIEntry
{
    /// <summary>Called by <see cref="Apply"/>, which the entry's button calls.</summary>
    public Action<DebugUIEntry>? OnApply;

    /// <summary>Called once, when the menu that shows the entry is destroyed.</summary>
    public Action? OnDispose;

    /// <summary>Raised after the entry's value has changed. Displays follow it.</summary>
    public event Action? OnValueChangedAction;

    public string Label { get; set => SetText(ref field, value); } = "Label";

    /// <summary>The caption of the button that applies the entry.</summary>
    public string ButtonText { get; set => SetText(ref field, value); } = "Apply";

    /// <summary>The name of the entry's tab. If it is empty, the registration says where the entry belongs.</summary>
    public string Path { get; set; } = "";

    /// <summary>Moves the whole tab forward. A negative number leaves that to the registration.</summary>
    public int TabOrder { get; set; } = -1;

    /// <summary>The place within the tab, smallest first. A negative number leaves it to the registration.</summary>
    public int Order { get; set; } = -1;

    /// <summary>Whether the entry's texts have changed since the menu showed them.</summary>
    public bool IsDirty { get; private set; }

    /// <summary>Announces that the entry's value has changed. Displays call it after they have changed it.</summary>
    public virtual void OnValueChanged() => OnValueChangedAction?.Invoke();

    public virtual void Apply() => OnApply?.Invoke(this);

    public void SetDirty() => IsDirty = true;
    public void ClearDirty() => IsDirty = false;

    public void Dispose()
    {
        OnDispose?.Invoke();
        OnDispose = null;
    }

    protected void SetText(ref string storage, string value)
    {
        storage = value;
        SetDirty();
    }
}

/// <summary>An entry of the debug menu that does something when its button is pressed.</summary>
public class DebugUIButton : DebugUIEntry;

/// <summary>An entry of the debug menu that only shows a text.</summary>
public class DebugUIInfoBox : DebugUIEntry
{
    public string Info { get; set => SetText(ref field, value); } = "";
}
