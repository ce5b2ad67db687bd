using Engine;

namespace Framework;

/// <summary>
/// The priority of an asset when one of several is chosen; higher wins. Content writes a number, or one of the names of
/// <see cref="Level"/> such as "High".
/// </summary>
public readonly record struct ContentPriority(int Value) : IComparable<ContentPriority>
{
    /// <summary>The priorities that have a name.</summary>
    public enum Level
    {
        ExtremelyUnimportant = -1000,
        Unimportant = -100,
        Default = 0,
        High = 100,
        ExtremelyHigh = 1000,
    }

    public static implicit operator ContentPriority(int value) => new(value);
    public static implicit operator ContentPriority(Level level) => new((int)level);
    public static implicit operator int(ContentPriority priority) => priority.Value;

    public static implicit operator ContentPriority(string name)
    {
        if (Enum.TryParse<Level>(name, out var level) && Enum.IsDefined(level)) return level;

        string hint = Spelling.SuggestOrList(name, Enum.GetNames<Level>());
        throw new ContentError($"\"{name}\" is no priority{hint}");
    }

    public static bool operator <(ContentPriority left, ContentPriority right) => left.Value < right.Value;
    public static bool operator >(ContentPriority left, ContentPriority right) => left.Value > right.Value;
    public static bool operator <=(ContentPriority left, ContentPriority right) => left.Value <= right.Value;
    public static bool operator >=(ContentPriority left, ContentPriority right) => left.Value >= right.Value;

    public int CompareTo(ContentPriority other) => Value.CompareTo(other.Value);
}
