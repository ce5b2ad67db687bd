namespace Engine;

/// <summary>A control with which the player sets a value.</summary>
public abstract class ValueControl<T>(string name = "") : Control(name)
{
    T value = default!;

    /// <summary>Setting it tells <see cref="OnChanged"/>, as if the player had done it.</summary>
    public T Value { get => value; set => SetValue(value); }

    public Action<T>? OnChanged { get; set; }

    /// <param name="notify">False to show a value that everyone else knows already.</param>
    public void SetValue(T next, bool notify = true)
    {
        next = Constrain(next);
        if (EqualityComparer<T>.Default.Equals(value, next)) return;
        value = next;
        OnValueChanged();
        if (notify) OnChanged?.Invoke(value);
    }

    /// <summary>The nearest value that is allowed.</summary>
    protected virtual T Constrain(T wanted) => wanted;

    /// <summary>The control has to look different now.</summary>
    protected virtual void OnValueChanged() { }
}
