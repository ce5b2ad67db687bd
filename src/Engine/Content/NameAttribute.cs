namespace Engine;

/// <summary>
/// Base class of the attributes that say which names a text takes. In the field of an asset, or of something written in
/// one, a name is checked when all content is there. So are the names that dialogue scripts give to a command or
/// function. Those that they compute are checked when the command runs, and an unknown one is logged.
/// </summary>
/// <param name="ignoresCase">What <see cref="IgnoresCase"/> is unless it is set.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Parameter)]
public abstract class NameAttribute(bool ignoresCase = false) : Attribute
{
    const int LongestList = 12;

    /// <summary>What has such a name, as error messages call it.</summary>
    public abstract string Subject { get; }

    /// <summary>All names that content defines.</summary>
    public abstract IEnumerable<string> Defined { get; }

    /// <summary>The names that can be used now, such as those in the present scene. By default all.</summary>
    public virtual IEnumerable<string> Present => Defined;

    /// <summary>Whether the name may be written in any case.</summary>
    public bool IgnoresCase { get; init; } = ignoresCase;

    /// <summary>Returns an error for each written name that content does not define.</summary>
    public static IEnumerable<ContentError> FindUnknown(
        IEnumerable<(NameAttribute Names, string Written, string Location)> names)
    {
        // Listing the names of a kind takes much longer than looking one up.
        var defined = new Dictionary<NameAttribute, HashSet<string>>();
        foreach (var (kind, written, location) in names)
        {
            if (!defined.TryGetValue(kind, out var known)) defined[kind] = known = kind.ToSet(kind.Defined);
            if (kind.FindError(written, known) is { } error) yield return new(error, location);
        }
    }

    /// <summary>Returns the error message for a name that cannot be used now, or null if it can.</summary>
    internal string? FindError(string name) => FindError(name, ToSet(Present));

    /// <summary>Returns whether a written name means one of those that there are. By default it is one of them.</summary>
    protected virtual bool IsKnown(string name, HashSet<string> known) => known.Contains(name);

    string? FindError(string name, HashSet<string> known) => IsKnown(name, known)
        ? null
        : $"there is no {Subject} '{name}'{Spelling.SuggestOrList(name, known, LongestList)}";

    HashSet<string> ToSet(IEnumerable<string> names) =>
        names.ToHashSet(IgnoresCase ? StringComparer.OrdinalIgnoreCase : StringComparer.Ordinal);
}
