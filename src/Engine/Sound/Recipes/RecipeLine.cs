namespace Engine;

/// <summary>
/// A line of a recipe, read word by word: a verb, then a name or numbers, then further words with numbers of their own. What
/// follows the first bar line is music.
/// </summary>
sealed class RecipeLine
{
    readonly Queue<string> words;

    RecipeLine(string place, string[] text)
    {
        Place = place;
        words = new(SplitWords(text[0]));
        Verb = words.Dequeue();
        Bars = text.Length < 2 ? [] : Array.ConvertAll(text[1].TrimEnd().TrimEnd('|').Split('|'), SplitWords);
        for (int i = 1; i < Bars.Length; i++)
            if (Bars[i] is ["%"]) Bars[i] = Bars[i - 1];
    }

    /// <summary>The file and the line.</summary>
    public string Place { get; }
    public string Verb { get; }

    /// <summary>The notes of each bar. The sign % stands for the bar before.</summary>
    public string[][] Bars { get; }

    /// <summary>All lines that say something. A comment begins with # and a blank, so that F#4 is still a note.</summary>
    public static IEnumerable<RecipeLine> Read(string file, string text)
    {
        int number = 0;
        foreach (string row in text.Split('\n'))
        {
            number++;
            string said = (row.TrimEnd() + ' ').Split("# ")[0];
            if (!string.IsNullOrWhiteSpace(said)) yield return new($"{file}({number})", said.Split('|', 2));
        }
    }

    public bool TryTakeWord(out string word) => words.TryDequeue(out word!);

    public string TakeWord() => TryTakeWord(out string word) ? word : throw Error("something is missing at the end");

    public Amount[] TakeNumbers()
    {
        var numbers = new List<Amount>();
        while (words.TryPeek(out string? word) && Amount.TryParse(word, out var number))
        {
            words.Dequeue();
            numbers.Add(number);
        }
        return [.. numbers];
    }

    static string[] SplitWords(string text) => text.Split((char[])[' ', '\t', ','], StringSplitOptions.RemoveEmptyEntries);

    public ContentError Error(string problem) => new(problem, Place);
}
