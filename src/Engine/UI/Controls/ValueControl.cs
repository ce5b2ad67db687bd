namespace Engine;

/// <summary>Base class of UI controls with which the player edits a value, such as sliders and toggles.</summary>
public abstract class ValueControl<T>(string name = "") : Control(name)
{
    T currentValue = default!;

    /// <summary>The control's value. Changing it calls <see cref="OnChanged"/>, as player input does.</summary>
    public T Value { get => currentValue; set => SetValue(value); }

    public Action<T>? OnChanged { get; set; }

    /// <summary>Sets the control to the allowed value nearest to the given one.</summary>
    /// <param name="notify">False to show the value without calling <see cref="OnChanged"/>.</param>
    public void SetValue(T value, bool notify = true)
    {
        value = Constrain(value);
        if (EqualityComparer<T>.Default.Equals(currentValue, value)) return;

        currentValue = value;
        OnValueChanged();
        if (notify) OnChanged?.Invoke(currentValue);
    }

    /// <summary>Returns the value nearest to the given one that the control allows.</summary>
    protected virtual T Constrain(T value) => value;

    /// <summary>Called when the control must update its appearance to match its value.</summary>
    protected virtual void OnValueChanged() { }

    /// <summary>Assigns a property's backing field and updates the control's appearance.</summary>
    private protected void SetAndRefresh<TField>(ref TField storage, TField value)
    {
        storage = value;
        OnValueChanged();
    }
}
