namespace Engine;

/// <summary>
/// A line of a sound recipe, taken word by word: a verb, then a name or numbers, then further words with numbers of their own.
/// What follows the first bar line is music.
/// </summary>
sealed class RecipeLine
{
    readonly ContentLine line;
    readonly Queue<string> words;

    public RecipeLine(ContentLine line)
    {
        this.line = line;
        words = new(line.Words.TakeWhile(word => word != "|").Select(word => word.TrimEnd(',')));
        Verb = words.Count > 0 ? words.Dequeue() : throw Error("who plays this?");
        Bars = ReadBars([.. line.Words.SkipWhile(word => word != "|")]);
    }

    public string Verb { get; }

    /// <summary>The notes of each bar. The sign % stands for the bar before.</summary>
    public string[][] Bars { get; }

    public ContentError Error(string problem) => line.Error(problem);

    public bool TryTakeWord(out string word) => words.TryDequeue(out word!);

    public string TakeWord() => TryTakeWord(out string word) ? word : throw Error("something is missing at the end");

    public RecipeValue[] TakeNumbers()
    {
        var numbers = new List<RecipeValue>();
        while (words.TryPeek(out string? word) && RecipeValue.TryParse(word, out var number))
        {
            words.Dequeue();
            numbers.Add(number);
        }
        return [.. numbers];
    }

    static string[][] ReadBars(ReadOnlySpan<string> words)
    {
        var bars = new List<string[]>();
        while (words.Length > 1)
        {
            words = words[1..];
            int end = words.IndexOf("|");
            string[] bar = words[..(end < 0 ? words.Length : end)].ToArray();
            bars.Add(bar is ["%"] && bars.Count > 0 ? bars[^1] : bar);
            words = words[bar.Length..];
        }
        return [.. bars];
    }
}
