using System.Text.Json.Serialization;
using Engine;

namespace Framework;

#pragma warning disable CS8981      // the name is lower-case like the "int" that the class wraps

/// <summary>
/// An observable, saveable integer that raises an event when it changes, as used for money and stock.
/// </summary>
public sealed class aint(int value) : IUpdatable
{
    [JsonInclude] int _value = value;

    public aint() : this(0) { }

    /// <summary>Raised with the observable integer's new value after a change.</summary>
    public event Action<int>? OnValueChanged;

    public int Value => _value;

    public static implicit operator int(aint counter) => counter._value;
    public static implicit operator aint(int value) => new(value);

    /// <summary>Sets the observable integer and notifies its listeners if the value differs from the old one.</summary>
    public void Set(int value)
    {
        if (value == _value) return;

        _value = value;
        Ping();
    }

    public void Add(int value) => Set(unchecked(_value + value));

    /// <summary>
    /// Notifies the observable integer's listeners with its current value, whether or not it changed.
    /// </summary>
    public void Ping() => OnValueChanged.InvokeSafely(_value, nameof(aint));

    /// <summary>Sets the observable integer without notifying its listeners.</summary>
    public void SetSilent(int value) => _value = value;

    /// <summary>Adds to the observable integer without notifying its listeners.</summary>
    public void AddSilent(int value) => _value = unchecked(_value + value);

    public override string ToString() => $"{_value}";

    void IUpdatable.Setup(Action changed) => OnValueChanged += changed.IgnoreArgument;
    void IUpdatable.Dispose(Action changed) => OnValueChanged -= changed.IgnoreArgument;
}
