namespace Framework;

/// <summary>A list written in content, with the rule whether any, none or all of its entries must match.</summary>
public sealed class ComparableCollection<T>
{
    public List<T> list = [];
    public CollectionComparison comparison;

    /// <summary>Returns whether any, none or all of the list's entries, as configured, pass a test.</summary>
    public bool Compare(Func<T, bool> condition) => Comparisons.Compare(comparison, list, condition);

    /// <summary>Returns whether any, none or all of the list's entries, as configured, equal a value.</summary>
    public bool Compare(T other) => Compare(element => EqualityComparer<T>.Default.Equals(element, other));

    /// <summary>
    /// Returns whether any, none or all of the list's entries, as configured, occur in another collection.
    /// </summary>
    public bool Compare(IReadOnlyCollection<T> others) => Compare(others.Contains);
}
