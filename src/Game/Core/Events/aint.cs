/*
 * Holds an integer and passes each changed value to its listeners: Add goes through Set, which
 * calls Ping, while the silent variants only write the field.
 */
using System.Text.Json.Serialization;
using Engine;

namespace Game;

#pragma warning disable CS8981      // short like the "int" it stands for

/// <summary>A number that tells when it changes: money, books in a crate.</summary>
public sealed class aint(int value)
{
    [JsonInclude] int _value = value;

    public aint() : this(0) { }

    public event Action<int>? OnValueChanged;

    public int Value => _value;
    public static implicit operator int(aint counter) => counter._value;
    /// <summary>
    /// Makes a new counter without listeners, so assigning a plain number to a variable of this
    /// type leaves the subscribers behind on the old object; Set keeps them.
    /// </summary>
    public static implicit operator aint(int value) => new(value);

    public void Set(int value)
    {
        if (value == _value) return;
        _value = value;
        Ping();
    }

    public void Add(int value) => Set(unchecked(_value + value));

    /// <summary>Calls the listeners although nothing changed.</summary>
    public void Ping() => OnValueChanged.InvokeSafely(_value, nameof(aint));

    public void SetSilent(int value) => _value = value;
    public void AddSilent(int value) => _value = unchecked(_value + value);

    public override string ToString() => $"{_value}";
}
