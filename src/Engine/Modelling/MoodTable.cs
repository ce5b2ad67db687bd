namespace Engine;

/// <summary>
/// One table for all moods. A section begins with "paints", "always" or "in" and the words it is for; its rows are a name and
/// values. "#RRGGBB" is a colour, "*2" after it its strength, and "*2" alone changes what an earlier section said.
/// </summary>
public sealed class MoodTable
{
    const int MostPaints = 64;                  // as many as the shaders hold

    readonly record struct Row(string Name, float[] Numbers, bool IsFactor, ContentLine Line);
    readonly record struct Section(string[] Words, List<Row> Rows, ContentLine Line);

    readonly List<Section> sections = [];
    readonly List<string> paints = [];

    /// <param name="times">One of these is in every mood, so what all of them set need not stand under "always".</param>
    public MoodTable(string file, string text, params string[] times)
    {
        foreach (var line in ContentLine.ReadAll(file, text))
            if (line.Words is ["paints" or "always"] or ["in", _, ..]) sections.Add(new([.. line.Words.Skip(1)], [], line));
            else if (sections.Count == 0) throw line.Error("a value before the first section");
            else Add(Read(line));
        Tags = [.. sections.Where(section => section.Words.Length == 1).Select(section => section.Words[0]).Distinct()];
        CheckWords();
        CheckNames(times);
    }

    /// <summary>Those that have a section of their own.</summary>
    public IReadOnlyCollection<string> Tags { get; }

    /// <summary>Their places in the list are the numbers that vertices carry.</summary>
    public IReadOnlyList<string> Paints => paints;

    public int PaintIndexOf(string paint) => paints.IndexOf(paint) is >= 0 and var number ? number : throw new ContentError(NoPaint(paint));

    public bool HasTag(string word) => Tags.Contains(word);

    /// <summary>Every section whose words are all among the given ones has its say, in the order of the table.</summary>
    public Mood CreateMood(params string[] words)
    {
        var values = new Dictionary<string, float[]>();
        foreach (var section in sections.Where(section => section.Words.All(words.Contains)))
            foreach (var (name, numbers, isFactor, _) in section.Rows)
                values[name] = isFactor ? [.. values[name].Select((value, i) => value * numbers[i % numbers.Length])] : numbers;
        return new(words, values, paints);
    }

    IEnumerable<Row> Rows => sections.SelectMany(section => section.Rows);

    void Add(Row row)
    {
        var (section, name, count) = (sections[^1], row.Name, row.Numbers.Length);
        if (section.Line.Words[0] == "paints") paints.Add(name);
        bool isPaint = name[0] != '_';
        var first = Rows.FirstOrDefault(other => other.Name == name);
        int? usual = isPaint ? 3 : first.Numbers?.Length;
        bool fits = count == usual || row.IsFactor && count == 1;
        string? problem = isPaint && !paints.Contains(name) ? NoPaint(name)
            : paints.Count > MostPaints ? $"there is no room for more than {MostPaints} paints"
            : section.Rows.Exists(other => other.Name == name) ? $"'{name}' stands twice in this section"
            : first.Line is null && row.IsFactor ? $"there is no '{name}' yet to multiply{Spelling.Suggest(name, Rows.Select(other => other.Name))}"
            : !fits && isPaint ? "a paint is one colour"
            : !fits && first.Line is not null ? $"'{name}' has {count} numbers here and {usual} in {first.Line}"
            : null;
        section.Rows.Add(problem is null ? row : throw row.Line.Error(problem));
    }

    void CheckWords()
    {
        foreach (var section in sections)
            if (section.Words.FirstOrDefault(word => !HasTag(word)) is { } word)
                throw section.Line.Error($"there is no section 'in {word}' of its own{Spelling.Suggest(word, Tags)}");
    }

    /// <summary>A value that some mood lacks is misspelled, or would stay as yesterday left it. The rarest name is the likeliest mistake.</summary>
    void CheckNames(string[] times)
    {
        var names = Rows.ToLookup(row => row.Name);
        foreach (var rows in names.OrderBy(rows => rows.Count()))
            if (Array.Find(times, time => !IsSet(rows.Key, time)) is { } time)
                throw rows.First().Line.Error(
                    $"'{rows.Key}' stands neither under 'always' nor 'in {time}'{Spelling.Suggest(rows.Key, names.Select(other => other.Key).Except([rows.Key]))}");

        bool IsSet(string name, string time) => sections.Exists(section => section.Words.All(time.Equals) && section.Rows.Exists(row => row.Name == name));
    }

    string NoPaint(string name) => $"there is no paint '{name}'{Spelling.Suggest(name, paints)}";

    static Row Read(ContentLine line)
    {
        List<float> values = [], factors = [];
        foreach (string word in line.Words.Skip(1))
            if (Colour.TryParse(word, out var colour)) values.AddRange([colour.R, colour.G, colour.B]);
            else if (!ContentLine.TryParseNumber(word.TrimStart('*'), out float number)) throw line.Error($"'{word}' is neither a number nor a colour like #C8553D");
            else (word[0] == '*' ? factors : values).Add(number);
        if (line.Words.Count == 1) throw line.Error($"'{line.Words[0]}' has no value, and sections begin with 'paints', 'always' or 'in' and a word");
        if (values.Count == 0) return new(line.Words[0], [.. factors], true, line);
        if (factors.Count > 1) throw line.Error("a value has one strength, not several");
        return new(line.Words[0], [.. values.Select(value => value * factors.FirstOrDefault(1))], false, line);
    }
}
