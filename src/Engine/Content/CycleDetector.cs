namespace Engine;

/// <summary>
/// Cycle detector for references between assets. It keeps one graph for each field marked with
/// <see cref="NoCyclesAttribute"/> and rejects the reference that closes a cycle, which would overflow the stack
/// at run time.
/// </summary>
sealed class CycleDetector
{
    readonly Dictionary<(string Member, Asset From), List<Asset>> references = [];

    /// <summary>
    /// Records which other assets one field of an asset refers to, in order to detect circular references.
    /// </summary>
    /// <param name="value">The field's value: an asset or a list of assets. Anything else is ignored.</param>
    /// <exception cref="ContentError">A reference closes a cycle.</exception>
    public void AddReferences(string member, Asset from, object? value)
    {
        var targets = value as IEnumerable<Asset> ?? (value is Asset single ? [single] : []);
        foreach (var target in targets)
        {
            if (FindPath(member, target, from) is { } path)
                throw new ContentError($"circular reference: {from.name} > {path}");

            references.TryAdd((member, from), []);
            references[(member, from)].Add(target);
        }
    }

    /// <summary>Searches depth-first for a chain of references between two assets: "a > b > c", or null.</summary>
    string? FindPath(string member, Asset from, Asset goal)
    {
        if (from == goal) return goal.name;

        foreach (var next in references.GetValueOrDefault((member, from)) ?? [])
        {
            if (FindPath(member, next, goal) is { } path) return $"{from.name} > {path}";
        }
        return null;
    }
}
