using System.Globalization;

namespace Engine;

/// <summary>
/// One line of a plain-text content file, tokenized into words at white space. A quoted text is one word and keeps its
/// quotes. A "#" followed by white space starts a comment.
/// </summary>
/// <param name="LineNumber">Counted from 1.</param>
public sealed record ContentLine(string File, int LineNumber, IReadOnlyList<string> Words)
{
    /// <summary>Tokenizes the text of a content file line by line, skipping lines that have no words.</summary>
    /// <exception cref="ContentError">A quote is not closed.</exception>
    public static IEnumerable<ContentLine> ReadAll(string file, string text)
    {
        string[] sourceLines = text.Split('\n');
        for (int i = 0; i < sourceLines.Length; i++)
        {
            var line = new ContentLine(file, i + 1, []);
            var words = line.Tokenize(sourceLines[i]);
            if (words.Count > 0) yield return line with { Words = words };
        }
    }

    /// <summary>Parses a finite number with a decimal point. "0,5" is rejected rather than read as 5.</summary>
    public static bool TryParseNumber(string word, out float number) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    /// <summary>Creates a content error that points to this file and line.</summary>
    public ContentError Error(string problem) => new(problem, ToString());

    public override string ToString() => $"{File}({LineNumber})";

    List<string> Tokenize(string source)
    {
        var words = new List<string>();
        int start = 0;
        while (start < source.Length && !IsCommentStart(source, start))
        {
            if (char.IsWhiteSpace(source[start]))
            {
                start++;
                continue;
            }

            int end = FindWordEnd(source, start);
            words.Add(source[start..end]);
            start = end;
        }
        return words;
    }

    static bool IsCommentStart(string source, int index) =>
        source[index] == '#' && (index + 1 == source.Length || char.IsWhiteSpace(source[index + 1]));

    int FindWordEnd(string source, int start)
    {
        int end = start + 1;
        if (source[start] == '"')
        {
            int closingQuote = source.IndexOf('"', end);
            if (closingQuote < 0) throw Error("the closing quote is missing");
            end = closingQuote + 1;
        }

        while (end < source.Length && !char.IsWhiteSpace(source[end])) end++;
        return end;
    }
}
