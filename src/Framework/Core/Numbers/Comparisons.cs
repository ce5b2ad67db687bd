using Engine;

namespace Framework;

/// <summary>The relational operators with which content can compare two numbers.</summary>
public enum CompareType { Greater, Smaller, Equal, GreaterEqual, SmallerEqual }

/// <summary>How many elements of a collection must pass a test: at least one, none or all.</summary>
public enum CollectionComparison { Any, None, All }

/// <summary>Applies the comparison operators that content chooses by name to numbers and collections.</summary>
public static class Comparisons
{
    /// <summary>Compares two integers exactly with a relational operator.</summary>
    public static bool Compare(int a, int b, CompareType type) => type switch
    {
        CompareType.Greater => a > b,
        CompareType.Smaller => a < b,
        CompareType.Equal => a == b,
        CompareType.GreaterEqual => a >= b,
        CompareType.SmallerEqual => a <= b,
        _ => false,
    };

    /// <summary>
    /// Compares two integers with a relational operator, counting large numbers as equal if they differ by less than a
    /// millionth.
    /// </summary>
    public static bool Compare(CompareType type, int a, int b)
    {
        bool acceptsEqual = type is CompareType.Equal or CompareType.GreaterEqual or CompareType.SmallerEqual;
        return Compare(a, b, type) || (acceptsEqual && ((float)a).IsNearly(b));
    }

    /// <summary>Compares two floats with a relational operator. Only <c>Equal</c> tolerates rounding errors.</summary>
    public static bool Compare(CompareType type, float a, float b) => type switch
    {
        CompareType.Greater => a > b,
        CompareType.Smaller => a < b,
        CompareType.Equal => a.IsNearly(b),
        CompareType.GreaterEqual => a >= b,
        CompareType.SmallerEqual => a <= b,
        _ => false,
    };

    /// <summary>Returns whether any, none or all of the elements of a collection pass a test.</summary>
    public static bool Compare<T>(CollectionComparison comparison, IEnumerable<T> elements, Func<T, bool> condition) =>
        comparison switch
        {
            CollectionComparison.Any => elements.Any(condition),
            CollectionComparison.None => !elements.Any(condition),
            CollectionComparison.All => elements.All(condition),
            _ => false,
        };
}
