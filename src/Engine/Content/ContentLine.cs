using System.Globalization;

namespace Engine;

/// <summary>
/// A line of a plain-text content file, cut into words. What stands in quotes is one word, quotes included; "# " begins a
/// comment, and lines without words are left out.
/// </summary>
public sealed record ContentLine(string File, int LineNumber, IReadOnlyList<string> Words)
{
    public static IEnumerable<ContentLine> ReadAll(string file, string text)
    {
        int row = 0;
        foreach (string source in text.Split('\n'))
        {
            var line = new ContentLine(file, ++row, []);
            line = line with { Words = line.Cut(source) };
            if (line.Words.Count > 0) yield return line;
        }
    }

    /// <summary>Written with a point: "0,5" is no number, least of all five.</summary>
    public static bool TryParseNumber(string word, out float number) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    public ContentError Error(string problem) => new(problem, ToString());
    public override string ToString() => $"{File}({LineNumber})";

    List<string> Cut(string source)
    {
        var words = new List<string>();
        for (int i = 0, end; i < source.Length; i = end)
        {
            end = i + 1;
            if (char.IsWhiteSpace(source[i])) continue;
            if (source[i] == '#' && (end == source.Length || char.IsWhiteSpace(source[end]))) break;
            if (source[i] == '"') end = source.IndexOf('"', end) + 1;
            if (end == 0) throw Error("a text is not closed");
            while (end < source.Length && !char.IsWhiteSpace(source[end])) end++;
            words.Add(source[i..end]);
        }
        return words;
    }
}
