using System.Numerics;

namespace Engine;

/// <summary>
/// A parsed keyword with its arguments, from a model recipe or an animation clip file. A whole line is a clause
/// (<c>box wood 1 .5 1</c>), and so is each of the line's modifiers (<c>at 0 1.2 0</c>).
/// </summary>
public sealed class Clause(string name, ContentLine line)
{
    /// <summary>
    /// The function that turns a localization key into the text shown on a 3D model or on the ground. Called on any
    /// thread.
    /// </summary>
    [field: OutlivesRestart("a restart keeps the language")]
    public static Func<string, string> Translate { get; set; } = static text => text;

    /// <summary>
    /// The keyword of a command or modifier in a model recipe or animation file, such as "box" or "at".
    /// </summary>
    public string Name => name;

    /// <summary>
    /// The line of the model recipe or animation file that this command was parsed from, for error messages.
    /// </summary>
    public ContentLine Line => line;

    /// <summary>
    /// The arguments of a command in a model recipe or animation file that are names, as of colours, models or bones.
    /// </summary>
    public List<string> Words { get; } = [];

    /// <summary>
    /// The numeric arguments of a command in a model recipe or animation file, in their written order.
    /// </summary>
    public List<float> Numbers { get; } = [];

    /// <summary>
    /// The <c>slot=paint</c> arguments of a model recipe command, which colour named parts of a model: comma-separated
    /// palette colour names, keyed by the part's slot name.
    /// </summary>
    public Dictionary<string, string> Slots { get; } = [];

    /// <summary>
    /// The quoted argument of a model recipe command without its quotes, or an empty string if there is none.
    /// </summary>
    public string Text { get; private set; } = "";

    /// <summary>
    /// The quoted text of a model recipe line, translated into the player's language unless it is marked "verbatim". It
    /// has no tags, which nobody could read on a sign.
    /// </summary>
    public string LocalizedText => Has("verbatim") ? Text : RichText.GetPlainText(Translate(Text));

    /// <summary>
    /// The modifiers that follow the command on a line of a model recipe or animation file, such as "at 0 1 0" and
    /// "turn 90", in their written order.
    /// </summary>
    public List<Clause> Modifiers { get; } = [];

    /// <summary>
    /// The first three numeric arguments of a command in a model recipe or animation file, as a vector. Missing numbers
    /// are 0.
    /// </summary>
    public Vector3 Vector => new(this[0], this[1], this[2]);

    /// <summary>
    /// The x, y and z factors of the "scale" modifier on a model recipe line: uniform if it has one number, and 1 if
    /// the modifier is absent.
    /// </summary>
    public Vector3 Scale =>
        Get("scale") is { } scale ? new(scale[0], scale[1, scale[0]], scale[2, scale[0]]) : Vector3.One;

    /// <summary>
    /// Returns the nth numeric argument of a command in a model recipe or animation file, or a fallback if it was left
    /// out.
    /// </summary>
    public float this[int index, float fallback = 0] => index < Numbers.Count ? Numbers[index] : fallback;

    /// <summary>
    /// Parses a line of a model recipe or animation file into a command with its arguments. Each known modifier
    /// keyword, such as "at", starts a nested command.
    /// </summary>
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

    /// <summary>
    /// Returns the first modifier with a given keyword, such as "at" or "turn", on a line of a 3D model recipe, or null
    /// if there is none.
    /// </summary>
    public Clause? Get(string modifier)
    {
        foreach (var clause in Modifiers)
        {
            if (clause.Name == modifier) return clause;
        }
        return null;
    }

    /// <summary>
    /// Returns whether a line of a 3D model recipe has the modifier with a given keyword, such as "glow".
    /// </summary>
    public bool Has(string modifier) => Get(modifier) is not null;

    /// <summary>
    /// Returns the first number after a modifier keyword, such as "lens", on a line of a 3D model recipe, or a fallback
    /// if there is none.
    /// </summary>
    public float NumberOf(string modifier, float fallback) => Get(modifier)?[0, fallback] ?? fallback;

    /// <summary>
    /// Returns the numbers after a modifier keyword, such as "at", on a line of a 3D model recipe as a vector, or zero
    /// if the modifier is absent.
    /// </summary>
    public Vector3 VectorOf(string modifier) => Get(modifier)?.Vector ?? default;

    /// <summary>
    /// Returns the numeric arguments of a model recipe command, from a start index on, grouped into 3D points.
    /// </summary>
    public Vector3[] Points(int start = 0) => [.. Numbers.Skip(start).Chunk(3).Select(point => new Vector3(point))];

    /// <summary>
    /// Throws a <see cref="ContentError"/> if a line of a model recipe or animation file has a modifier, such as "at"
    /// or "turn", that is unsupported or duplicated.
    /// </summary>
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
