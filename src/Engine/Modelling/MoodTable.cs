using System.Globalization;

namespace Engine;

/// <summary>
/// One table for all moods. A section begins with "paints", "always" or "in" and the words it is for; its rows are a name and
/// values. "#RRGGBB" is a colour, "*2" after it its strength, and "*2" alone changes what an earlier section said.
/// </summary>
public sealed class MoodTable
{
    readonly record struct Row(string Name, float[] Numbers, bool IsFactor);

    readonly List<(string[] Words, List<Row> Rows)> sections = [];
    readonly List<string> paints = [];

    public MoodTable(string file, string text)
    {
        bool arePaints = false;
        foreach (var line in ContentLine.ReadAll(file, text))
        {
            string first = line.Words[0];
            if (first is "paints" or "always" or "in")
            {
                sections.Add(([.. line.Words.Skip(1)], []));
                arePaints = first == "paints";
                continue;
            }
            if (sections.Count == 0) throw line.Error("a value before the first section");
            if (arePaints) paints.Add(first);
            else if (first[0] != '_' && !first.EndsWith("_ON", StringComparison.Ordinal) && !paints.Contains(first)) throw line.Error(NoPaint(first));
            sections[^1].Rows.Add(Read(line));
        }
    }

    /// <summary>Their places in the list are the numbers that vertices carry.</summary>
    public IReadOnlyList<string> Paints => paints;

    public int NumberOf(string paint) => paints.IndexOf(paint) is >= 0 and var number ? number : throw new ContentError(NoPaint(paint));

    /// <summary>Whether any section is for this word.</summary>
    public bool Knows(string word) => sections.Exists(section => section.Words.Contains(word));

    /// <summary>Every section whose words are all among the given ones has its say, in the order of the table.</summary>
    public Mood Mix(params string[] words)
    {
        var values = new Dictionary<string, float[]>();
        foreach (var section in sections.Where(section => section.Words.All(words.Contains)))
            foreach (var (name, numbers, isFactor) in section.Rows)
                values[name] = isFactor ? [.. values[name].Select((value, i) => value * numbers[i % numbers.Length])] : numbers;
        return new(words, values, paints);
    }

    string NoPaint(string name) => $"there is no paint '{name}'{Spelling.Suggest(name, paints)}";

    static Row Read(ContentLine line)
    {
        List<float> values = [], factors = [];
        foreach (string word in line.Words.Skip(1))
            if (Colour.TryParse(word, out var colour)) values.AddRange([colour.R, colour.G, colour.B]);
            else if (!float.TryParse(word.TrimStart('*'), CultureInfo.InvariantCulture, out float number)) throw line.Error($"'{word}' is no value");
            else (word[0] == '*' ? factors : values).Add(number);
        if (values.Count == 0) return new(line.Words[0], [.. factors], true);
        return new(line.Words[0], [.. values.Select(value => value * factors.FirstOrDefault(1))], false);
    }
}
