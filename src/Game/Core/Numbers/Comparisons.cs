using Engine;

namespace Game;

public enum CompareType { Greater, Smaller, Equal, GreaterEqual, SmallerEqual }
public enum CollectionComparison { Any, None, All }

/// <summary>The comparisons that content chooses by name.</summary>
public static class Comparisons
{
    /// <summary>Exact.</summary>
    public static bool Compare(int a, int b, CompareType type) => type switch
    {
        CompareType.Greater => a > b,
        CompareType.Smaller => a < b,
        CompareType.Equal => a == b,
        CompareType.GreaterEqual => a >= b,
        CompareType.SmallerEqual => a <= b,
        _ => false,
    };

    /// <summary>Big numbers that differ by less than a millionth count as equal too.</summary>
    public static bool Compare(CompareType type, int a, int b) =>
        Compare(a, b, type) || type is CompareType.Equal or CompareType.GreaterEqual or CompareType.SmallerEqual && ((float)a).IsNearly(b);

    /// <summary>Only <c>Equal</c> forgives the rounding of single precision.</summary>
    public static bool Compare(CompareType type, float a, float b) => type switch
    {
        CompareType.Greater => a > b,
        CompareType.Smaller => a < b,
        CompareType.Equal => a.IsNearly(b),
        CompareType.GreaterEqual => a >= b,
        CompareType.SmallerEqual => a <= b,
        _ => false,
    };

    public static bool Compare<T>(CollectionComparison comparison, IEnumerable<T> elements, Func<T, bool> condition) => comparison switch
    {
        CollectionComparison.Any => elements.Any(condition),
        CollectionComparison.None => !elements.Any(condition),
        CollectionComparison.All => elements.All(condition),
        _ => false,
    };
}

/// <summary>A list in content, and how many of it must match: any, none or all.</summary>
public sealed class ComparableCollection<T>
{
    public List<T> list = [];
    public CollectionComparison comparison;

    public bool Compare(Func<T, bool> condition) => Comparisons.Compare(comparison, list, condition);
    public bool Compare(T other) => Compare(element => EqualityComparer<T>.Default.Equals(element, other));
    public bool Compare(IReadOnlyCollection<T> others) => Compare(others.Contains);
}
