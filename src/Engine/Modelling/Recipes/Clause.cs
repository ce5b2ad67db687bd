using System.Numerics;

namespace Engine;

/// <summary>
/// A word of a recipe with all that belongs to it. A line is one phrase, <c>box wood 1 .5 1</c>, and so is each of its
/// modifiers, <c>at 0 1.2 0</c>.
/// </summary>
public sealed class Clause(string name, ContentLine line)
{
    /// <summary>Returns the text of a key in the current language. Called on any thread.</summary>
    [field: OutlivesRestart("a restart goes on in the same language")] public static Func<string, string> Translate { get; set; } = static text => text;

    public string Name => name;
    public ContentLine Line => line;
    public List<string> Words { get; } = [];
    public List<float> Numbers { get; } = [];
    public Dictionary<string, string> Slots { get; } = [];
    public string Text { get; private set; } = "";

    /// <summary>The quoted text as players read it: the translation of a key, unless it is marked "verbatim".</summary>
    public string LocalizedText => Has("verbatim") ? Text : Translate(Text);
    public List<Clause> Modifiers { get; } = [];

    /// <summary>The number at a place, if it was written.</summary>
    public float this[int i, float otherwise = 0] => i < Numbers.Count ? Numbers[i] : otherwise;
    public Vector3 Vector => new(this[0], this[1], this[2]);

    public Clause? Get(string modifier)
    {
        foreach (var phrase in Modifiers) if (phrase.Name == modifier) return phrase;
        return null;
    }

    public bool Has(string modifier) => Get(modifier) is not null;
    public float NumberOf(string modifier, float otherwise) => Get(modifier)?[0, otherwise] ?? otherwise;
    public Vector3 VectorOf(string modifier) => Get(modifier)?.Vector ?? default;

    /// <summary>One number for all directions, or one for each.</summary>
    public Vector3 Scale => Get("scale") is { } scale ? new(scale[0], scale[1, scale[0]], scale[2, scale[0]]) : Vector3.One;

    /// <summary>The numbers from a place on, three at a time.</summary>
    public Vector3[] Points(int from = 0) => [.. Numbers.Skip(from).Chunk(3).Select(point => new Vector3(point))];

    /// <summary>Complains about a modifier that would be passed over in silence.</summary>
    /// <param name="repeatable">Those that mean more when they are written twice.</param>
    internal void CheckModifiers(IReadOnlyCollection<string> allowed, params string[] repeatable)
    {
        foreach (var modifier in Modifiers)
        {
            if (!allowed.Contains(modifier.Name))
                throw line.Error($"'{modifier.Name}' does nothing for '{name}'{(allowed.Count > 0 ? $", which takes: {string.Join(", ", allowed)}" : "")}");
            if (Get(modifier.Name) != modifier && !repeatable.Contains(modifier.Name)) throw line.Error($"'{modifier.Name}' is written twice");
        }
    }

    public static Clause Parse(ContentLine line, IReadOnlyDictionary<string, ClauseSyntax> modifiers)
    {
        Clause whole = new(line.Words[0], line), phrase = whole;
        foreach (string word in line.Words.Skip(1))
        {
            if (word[0] == '"') phrase.Text = word.Trim('"');
            else if (modifiers.ContainsKey(word)) whole.Modifiers.Add(phrase = new(word, line));
            else if (ContentLine.TryParseNumber(word, out float number)) phrase.Numbers.Add(number);
            else if (word.Split('=') is [var slot, var paints]) phrase.Slots[slot] = paints;
            else phrase.Words.Add(word);
        }
        return whole;
    }
}
