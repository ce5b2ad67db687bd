namespace Engine;

/// <summary>
/// Parses the table of paint colours and shader uniforms for each time of day, season and weather, and combines its
/// sections into moods.
/// </summary>
/// <remarks>
/// A section begins with "paints", "always", or "in" and its tags. A row is a name and its values: "#RRGGBB" is a
/// colour, "*2" after values scales them, and "*2" alone scales what an earlier section set. Names that begin with "_"
/// are shader uniforms, all others are paints.
/// </remarks>
public sealed class MoodTable
{
    readonly List<Section> sections = [];
    readonly List<string> paints = [];

    /// <summary>
    /// Parses the file of palette colours and shader uniforms for each time of day, season and weather. Throws a
    /// <see cref="ContentError"/> with the line of the first mistake.
    /// </summary>
    /// <param name="timesOfDay">
    /// The tags of which every mood has one. A value that all of them set needs no default under "always".
    /// </param>
    public MoodTable(string file, string text, params string[] timesOfDay)
    {
        foreach (var line in ContentLine.ReadAll(file, text))
        {
            bool isHeader = line.Words is ["paints" or "always"] or ["in", _, ..];
            if (isHeader) sections.Add(new([.. line.Words.Skip(1)], [], line));
            else if (sections.Count == 0) throw line.Error("this line comes before the first section");
            else AddRow(ParseRow(line));
        }

        Tags = [.. sections.Where(section => section.Tags.Length == 1).Select(section => section.Tags[0]).Distinct()];
        ValidateTags();
        ValidateCoverage(timesOfDay);
        ValidateMultipliers(timesOfDay);
    }

    /// <summary>
    /// The tags for times of day, seasons and weather, such as "dusk" or "winter", that have a section of their own in
    /// the table of lighting moods.
    /// </summary>
    public IReadOnlyCollection<string> Tags { get; }

    /// <summary>The names of all palette colours, by the palette index that vertices store.</summary>
    public IReadOnlyList<string> Paints => paints;

    IEnumerable<Row> AllRows => sections.SelectMany(section => section.Rows);

    /// <summary>
    /// Returns the palette index of a named colour. Throws a <see cref="ContentError"/> for an unknown name.
    /// </summary>
    public int PaintIndexOf(string paint)
    {
        int index = paints.IndexOf(paint);
        return index >= 0 ? index : throw new ContentError(DescribeUnknownPaint(paint));
    }

    public bool HasTag(string tag) => Tags.Contains(tag);

    /// <summary>
    /// Creates the palette colours and shader uniforms for a set of tags, such as "dusk" and "winter", by applying in
    /// order each section of the table of lighting moods whose tags are all in the set.
    /// </summary>
    public Mood CreateMood(params string[] tags)
    {
        var values = new Dictionary<string, float[]>();
        var rows = sections.Where(section => section.Tags.All(tags.Contains)).SelectMany(section => section.Rows);
        foreach (var row in rows)
            values[row.Name] = row.IsMultiplier ? Multiply(values[row.Name], row.Numbers) : row.Numbers;
        return new(tags, values, paints);
    }

    static float[] Multiply(float[] values, float[] factors) =>
        [.. values.Select((value, i) => value * factors[i % factors.Length])];

    static Row ParseRow(ContentLine line)
    {
        string name = line.Words[0];
        if (line.Words.Count == 1)
            throw line.Error($"'{name}' has no value, and sections begin with 'paints', 'always' or 'in' and a word");

        List<float> values = [], factors = [];
        foreach (string word in line.Words.Skip(1))
        {
            if (Colour.TryParse(word, out var colour))
                values.AddRange([colour.R, colour.G, colour.B]);
            else if (ContentLine.TryParseNumber(word.TrimStart('*'), out float number))
                (word[0] == '*' ? factors : values).Add(number);
            else
                throw line.Error($"'{word}' is neither a number nor a colour like #C8553D");
        }

        if (values.Count == 0) return new(name, [.. factors], IsMultiplier: true, line);
        if (factors.Count > 1) throw line.Error("a value can have only one factor");

        float factor = factors.FirstOrDefault(1);
        return new(name, [.. values.Select(value => value * factor)], IsMultiplier: false, line);
    }

    void AddRow(Row row)
    {
        var section = sections[^1];
        if (section.Header.Words[0] == "paints") paints.Add(row.Name);
        if (FindError(row, section) is { } error) throw row.Line.Error(error);
        section.Rows.Add(row);
    }

    /// <summary>
    /// Returns why a newly parsed row of the table of lighting moods contradicts the earlier rows, or null if it is
    /// valid.
    /// </summary>
    string? FindError(Row row, Section section)
    {
        string name = row.Name;
        bool isPaint = name[0] != '_';
        if (isPaint && !paints.Contains(name)) return DescribeUnknownPaint(name);
        if (paints.Count > PaintPalette.MaxPaints) return $"there can be at most {PaintPalette.MaxPaints} paints";
        if (section.HasRow(name)) return $"'{name}' is set twice in this section";

        var first = AllRows.FirstOrDefault(other => other.Name == name);
        if (first is null && row.IsMultiplier)
            return $"there is no '{name}' yet to multiply{Spelling.Suggest(name, AllRows.Select(other => other.Name))}";

        int count = row.Numbers.Length;
        if (row.IsMultiplier && count == 1) return null;
        if (isPaint) return count == 3 ? null : "a paint must be exactly one colour";
        if (first is null || count == first.Numbers.Length) return null;
        return $"'{name}' has {count} numbers here and {first.Numbers.Length} in {first.Line}";
    }

    /// <summary>
    /// Throws if a section header in the table of lighting moods uses a tag, such as "dusk", that has no section of its
    /// own.
    /// </summary>
    void ValidateTags()
    {
        foreach (var section in sections)
        {
            if (section.Tags.FirstOrDefault(tag => !HasTag(tag)) is { } tag)
                throw section.Header.Error($"there is no section 'in {tag}' of its own{Spelling.Suggest(tag, Tags)}");
        }
    }

    /// <summary>
    /// Throws if the table of lighting moods leaves a colour or shader uniform unset at some time of day. Such a value
    /// is misspelled, or would stay as the previous lighting left it.
    /// </summary>
    void ValidateCoverage(string[] timesOfDay)
    {
        // The rarest name is the likeliest misspelling, so it is reported first.
        var rowsByName = AllRows.ToLookup(row => row.Name);
        foreach (var rows in rowsByName.OrderBy(rows => rows.Count()))
        {
            string name = rows.Key;
            if (Array.Find(timesOfDay, time => !IsSet(name, time)) is not { } time) continue;

            string suggestion = Spelling.Suggest(name, rowsByName.Select(other => other.Key).Except([name]));
            throw rows.First().Line.Error($"'{name}' is set neither under 'always' nor 'in {time}'{suggestion}");
        }

        bool IsSet(string name, string time) =>
            sections.Exists(section => section.Tags.All(time.Equals) && section.HasRow(name));
    }

    /// <summary>
    /// Throws if a row of the table of lighting moods multiplies a colour or shader uniform that is not yet set at some
    /// time of day.
    /// </summary>
    void ValidateMultipliers(string[] timesOfDay)
    {
        foreach (var (index, section) in sections.Index())
        {
            string[] ownTimes = [.. timesOfDay.Intersect(section.Tags)];
            foreach (string time in ownTimes.Length > 0 ? ownTimes : timesOfDay)
            {
                // Of all moods that this section applies to, the one with these tags has the fewest earlier values.
                string[] tags = [.. section.Tags, time];
                var earlier = sections[..index].FindAll(other => other.Tags.All(tags.Contains));
                foreach (var row in section.Rows.Where(row => row.IsMultiplier))
                {
                    if (!earlier.Exists(other => other.HasRow(row.Name)))
                        throw row.Line.Error($"there is no '{row.Name}' yet to multiply 'in {time}'");
                }
            }
        }
    }

    string DescribeUnknownPaint(string name) => $"there is no paint '{name}'{Spelling.Suggest(name, paints)}";

    /// <summary>
    /// One row of the table of lighting moods, which sets or multiplies a palette colour or a shader uniform.
    /// </summary>
    sealed record Row(string Name, float[] Numbers, bool IsMultiplier, ContentLine Line);

    /// <summary>
    /// A section of the table of lighting moods: colours and shader uniforms that apply when all the section's tags,
    /// such as "dusk" and "winter", hold.
    /// </summary>
    sealed record Section(string[] Tags, List<Row> Rows, ContentLine Header)
    {
        public bool HasRow(string name) => Rows.Exists(row => row.Name == name);
    }
}
