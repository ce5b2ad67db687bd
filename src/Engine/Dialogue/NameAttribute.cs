namespace Engine;

/// <summary>
/// Base class of the attributes that say which names a text parameter of a dialogue command or function takes. The
/// names that scripts write out are checked by <see cref="DialogueProject.FindUnknownNames"/>, before anything is
/// played. Those that they compute are checked when the command runs, and an unknown one is logged.
/// </summary>
[AttributeUsage(AttributeTargets.Parameter)]
public abstract class NameAttribute : Attribute
{
    const int LongestList = 12;

    /// <summary>What has such a name, as error messages call it.</summary>
    public abstract string Subject { get; }

    /// <summary>All names that content defines.</summary>
    public abstract IEnumerable<string> Defined { get; }

    /// <summary>The names that can be used now, such as those in the present scene. By default all.</summary>
    public virtual IEnumerable<string> Present => Defined;

    /// <summary>Returns the error message for a name that is not among the known ones, or null if it is.</summary>
    internal string? FindError(string name, IReadOnlyCollection<string> known) => known.Contains(name)
        ? null
        : $"there is no {Subject} '{name}'{Spelling.SuggestOrList(name, known, LongestList)}";
}
