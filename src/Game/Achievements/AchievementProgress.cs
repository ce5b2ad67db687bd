using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that declares a counter for achievements to watch, such as the number of sold books. The number itself is a
/// variable of the run.
/// </summary>
public sealed class AchievementProgress : Asset
{
    /// <summary>The name of the run's variable, by which effects name the counter.</summary>
    [Unique] public required string id;

    /// <summary>Whether the counter refuses every value below its present one.</summary>
    public bool incrementOnly;

    /// <summary>The limits of the counter. If they contradict each other, the lower one counts.</summary>
    public ConditionalInt maxValue = new(), minValue = new();

    public int GetValue() => GameState.GetInt(id);

    /// <summary>Moves a new value of the counter within its limits. Returns false if the counter refuses it.</summary>
    public bool Verify(ref int value)
    {
        if (incrementOnly && value < GetValue()) return false;

        if (maxValue.available) value = Math.Min(value, maxValue.value);
        if (minValue.available) value = Math.Max(value, minValue.value);
        return true;
    }

    /// <summary>Sets the counter, within its limits. Returns false if it refuses the value.</summary>
    public bool TrySetValue(int value)
    {
        if (!Verify(ref value)) return false;

        GameState.SetInt(id, value);
        return true;
    }

    /// <summary>Adds to the counter, within its limits. Returns false if it refuses the sum.</summary>
    public bool TryAddToValue(int value) => TrySetValue(value + GetValue());
}

/// <summary>A number that content may leave out.</summary>
public sealed class ConditionalInt
{
    public bool available;
    public int value;
}
