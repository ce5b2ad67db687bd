namespace Engine;

/// <summary>
/// One line of a sound recipe file (the text that defines synthesized sounds and tunes), as tokens for the parser: a
/// keyword, then a name or numbers, then options with numbers of their own. From the first "|" on come bars of music.
/// </summary>
sealed class RecipeLine
{
    readonly ContentLine line;
    readonly Queue<string> words;

    public RecipeLine(ContentLine line)
    {
        this.line = line;
        words = new(line.Words.TakeWhile(word => word != "|").Select(word => word.TrimEnd(',')));
        if (words.Count == 0) throw Error("a line of bars must begin with the name of the sound that plays them");

        Keyword = words.Dequeue();
        Bars = ParseBars([.. line.Words.SkipWhile(word => word != "|")]);
    }

    /// <summary>The first word of a line in a sound recipe file. In a line of music it names the instrument.</summary>
    public string Keyword { get; }

    /// <summary>The bars in a line of written music, with "%" (repeat the previous bar) expanded.</summary>
    public ScoreBar[] Bars { get; }

    /// <summary>Creates a content error that points to this line of a sound recipe file.</summary>
    public ContentError Error(string problem) => line.Error(problem);

    /// <summary>
    /// Creates the error for an option in a sound recipe file that is unknown or has the wrong number of values.
    /// </summary>
    /// <param name="subject">What the option was written on, such as "a tune".</param>
    public ContentError UnknownOptionError(string subject, string option, RecipeValue[] values) =>
        Error($"{subject} has no option '{option}' that takes {values.Length} number(s)");

    public bool TryTakeWord(out string word) => words.TryDequeue(out word!);

    public string TakeWord() => TryTakeWord(out string word) ? word : throw Error("a name is missing at the end");

    /// <summary>
    /// Consumes and returns the next tokens of a line in a sound recipe file, for as long as they are numeric values.
    /// </summary>
    public RecipeValue[] TakeValues()
    {
        var values = new List<RecipeValue>();
        while (words.TryPeek(out string? word) && RecipeValue.TryParse(word, out var value))
        {
            words.Dequeue();
            values.Add(value);
        }
        return [.. values];
    }

    public override string ToString() => line.ToString();

    static ScoreBar[] ParseBars(ReadOnlySpan<string> words)
    {
        var bars = new List<ScoreBar>();
        while (words.Length > 1)
        {
            words = words[1..];                 // skip the bar line
            int end = words.IndexOf("|");
            var bar = words[..(end < 0 ? words.Length : end)];

            bars.Add(bar is ["%"] && bars.Count > 0 ? bars[^1] : ScoreBar.Parse(bar));
            words = words[bar.Length..];
        }
        return [.. bars];
    }
}
