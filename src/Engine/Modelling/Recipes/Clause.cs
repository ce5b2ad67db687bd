using System.Numerics;

namespace Engine;

/// <summary>
/// A parsed keyword with its arguments, from a model recipe or an animation clip file. A whole line is a clause
/// (<c>box wood 1 .5 1</c>), and so is each of the line's modifiers (<c>at 0 1.2 0</c>).
/// </summary>
public sealed class Clause(string name, ContentLine line)
{
    /// <summary>The function that translates the text keys in recipes. Called on any thread.</summary>
    [field: OutlivesRestart("a restart keeps the language")]
    public static Func<string, string> Translate { get; set; } = static text => text;

    /// <summary>The keyword that begins the clause, such as "box" or "at".</summary>
    public string Name => name;

    /// <summary>The source line of the clause, for error messages.</summary>
    public ContentLine Line => line;

    /// <summary>The arguments of the clause that are names, such as paints, models or bones.</summary>
    public List<string> Words { get; } = [];

    /// <summary>The numeric arguments of the clause, in the order in which they are written.</summary>
    public List<float> Numbers { get; } = [];

    /// <summary>The clause's <c>slot=paint</c> arguments: comma-separated paint names by slot name.</summary>
    public Dictionary<string, string> Slots { get; } = [];

    /// <summary>The quoted argument of the clause without its quotes, or an empty string if there is none.</summary>
    public string Text { get; private set; } = "";

    /// <summary>The quoted argument of a recipe line as players read it: translated, unless "verbatim".</summary>
    public string LocalizedText => Has("verbatim") ? Text : Translate(Text);

    /// <summary>The modifier clauses of a recipe line, such as "at" and "turn", in their written order.</summary>
    public List<Clause> Modifiers { get; } = [];

    /// <summary>The first three numeric arguments of the clause as a vector; missing numbers are 0.</summary>
    public Vector3 Vector => new(this[0], this[1], this[2]);

    /// <summary>The factors of a line's "scale" modifier: uniform if it has one number, and 1 if absent.</summary>
    public Vector3 Scale =>
        Get("scale") is { } scale ? new(scale[0], scale[1, scale[0]], scale[2, scale[0]]) : Vector3.One;

    /// <summary>Returns the clause's numeric argument at an index, or a fallback if it was left out.</summary>
    public float this[int index, float fallback = 0] => index < Numbers.Count ? Numbers[index] : fallback;

    /// <summary>Parses a line of a recipe or clip file into a clause. Each known modifier starts a subclause.</summary>
    public static Clause Parse(ContentLine line, IReadOnlyDictionary<string, ClauseSyntax> modifiers)
    {
        var wholeLine = new Clause(line.Words[0], line);
        var current = wholeLine;
        foreach (string word in line.Words.Skip(1))
        {
            if (modifiers.ContainsKey(word))
            {
                current = new(word, line);
                wholeLine.Modifiers.Add(current);
            }
            else
            {
                current.AddArgument(word);
            }
        }
        return wholeLine;
    }

    /// <summary>Returns a recipe line's first modifier with the given name, or null if there is none.</summary>
    public Clause? Get(string modifier)
    {
        foreach (var clause in Modifiers)
        {
            if (clause.Name == modifier) return clause;
        }
        return null;
    }

    /// <summary>Returns whether a recipe line has a modifier with the given name.</summary>
    public bool Has(string modifier) => Get(modifier) is not null;

    /// <summary>Returns the first number of a recipe line's modifier, or a fallback if that is absent.</summary>
    public float NumberOf(string modifier, float fallback) => Get(modifier)?[0, fallback] ?? fallback;

    /// <summary>Returns the numbers of a recipe line's modifier as a vector, or zero if that is absent.</summary>
    public Vector3 VectorOf(string modifier) => Get(modifier)?.Vector ?? default;

    /// <summary>Returns the clause's numeric arguments, from a start index on, grouped into 3D points.</summary>
    public Vector3[] Points(int start = 0) => [.. Numbers.Skip(start).Chunk(3).Select(point => new Vector3(point))];

    /// <summary>Throws a <see cref="ContentError"/> if a line has an unsupported or a duplicated modifier.</summary>
    /// <param name="repeatable">The modifiers that may be written more than once.</param>
    internal void ValidateModifiers(IReadOnlyCollection<string> allowed, params string[] repeatable)
    {
        foreach (var modifier in Modifiers)
        {
            if (!allowed.Contains(modifier.Name))
            {
                string hint = allowed.Count > 0 ? $", which takes: {string.Join(", ", allowed)}" : "";
                throw line.Error($"'{modifier.Name}' is not a modifier of '{name}'{hint}");
            }

            bool isDuplicate = Get(modifier.Name) != modifier;
            if (isDuplicate && !repeatable.Contains(modifier.Name))
                throw line.Error($"'{modifier.Name}' is written twice");
        }
    }

    void AddArgument(string word)
    {
        if (word[0] == '"') Text = word.Trim('"');
        else if (ContentLine.TryParseNumber(word, out float number)) Numbers.Add(number);
        else if (word.Split('=') is [var slot, var paints]) Slots[slot] = paints;
        else Words.Add(word);
    }
}
