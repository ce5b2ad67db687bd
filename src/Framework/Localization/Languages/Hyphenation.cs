using Engine;

namespace Framework;

/// <summary>
/// Hyphenates words by patterns: letter sequences with digits in the gaps, where "." is a word boundary. The highest
/// digit that any pattern gives a gap decides: odd allows a break, even forbids it. Rich text tags are skipped.
/// </summary>
public sealed class Hyphenation
{
    const char WordBoundary = '.';
    const int MaxStackLength = 1024;

    // Gap values that outrank the digits of ordinary patterns.
    const byte ExceptionNoBreak = 8, ExceptionBreak = 9, NeverBreak = 12;

    /// <summary>The hyphenation without patterns, which leaves every text unchanged.</summary>
    public static readonly Hyphenation None = new([], 0, 0);

    readonly Dictionary<string, byte[]> patterns = [];      // letters -> value of the gap before each letter
    readonly int longestPattern, minToStart, minToEnd;

    /// <param name="minToStart">The least number of letters before a break.</param>
    /// <param name="minToEnd">One less than the least number of letters after a break.</param>
    public Hyphenation(IEnumerable<string> patterns, int minToStart, int minToEnd)
    {
        this.minToStart = minToStart;
        this.minToEnd = minToEnd;
        foreach (string pattern in patterns) AddPattern(pattern);
        longestPattern = this.patterns.Keys.Select(static letters => letters.Length).DefaultIfEmpty().Max();
    }

    /// <summary>Returns a text with a hyphen inserted at every point where a word may break.</summary>
    public string Hyphenate(string text, char hyphen = RichText.SoftHyphen) =>
        Hyphenate(text, minToStart, minToEnd, hyphen);

    /// <summary>
    /// Returns a text with a hyphen inserted at every point where a word may break, with other margins than the
    /// language's.
    /// </summary>
    /// <inheritdoc cref="Hyphenation(IEnumerable{string}, int, int)"/>
    public string Hyphenate(string text, int minToStart, int minToEnd, char hyphen = RichText.SoftHyphen)
    {
        if (longestPattern == 0 || text == "") return text;

        string normalized = Normalize(text);
        int length = normalized.Length;
        Span<byte> gaps = length <= MaxStackLength ? stackalloc byte[length] : new byte[length];
        gaps.Clear();
        ScoreGaps(text, normalized, gaps, minToStart, minToEnd);
        return InsertHyphens(text, gaps, hyphen);
    }

    /// <summary>
    /// Prepares a text for matching hyphenation patterns: lower case, with a word boundary mark at both ends and for
    /// every non-letter.
    /// </summary>
    static string Normalize(string text) => string.Create(text.Length + 2, text, static (result, text) =>
    {
        result[0] = result[^1] = WordBoundary;
        for (int i = 0; i < text.Length; i++) result[i + 1] = Normalize(text[i]);
    });

    static char Normalize(char character) =>
        char.IsLetter(character) ? char.ToLowerInvariant(character) : WordBoundary;

    /// <summary>
    /// Scores each gap between the letters of a text for hyphenation, with the highest digit that any matching
    /// hyphenation pattern gives that gap.
    /// </summary>
    void ScoreGaps(string text, string normalized, Span<byte> gaps, int minToStart, int minToEnd)
    {
        var lookup = patterns.GetAlternateLookup<ReadOnlySpan<char>>();
        for (int i = 0; i < normalized.Length; i++)
        {
            bool isTagStart = i > 0 && i <= text.Length && text[i - 1] == '<';
            if (isTagStart)
            {
                ForbidBreaksNear(gaps, i, minToStart, minToEnd);
                int tagEnd = text.IndexOf('>', i);
                if (tagEnd < 0) return;
                i = tagEnd + 1;
            }

            int maxLength = Math.Min(longestPattern, normalized.Length - i);
            for (int length = 1; length <= maxLength; length++)
            {
                if (!lookup.TryGetValue(normalized.AsSpan(i, length), out var values)) continue;
                for (int k = 0; k < values.Length && i + k < gaps.Length; k++)
                    gaps[i + k] = Math.Max(gaps[i + k], values[k]);
            }

            if (normalized[i] == WordBoundary) ForbidBreaksNear(gaps, i, minToStart, minToEnd);
        }
    }

    static void ForbidBreaksNear(Span<byte> gaps, int boundary, int minToStart, int minToEnd)
    {
        int from = Math.Max(0, boundary - minToEnd);
        int to = Math.Min(gaps.Length, boundary + minToStart + 1);
        gaps[from..to].Fill(NeverBreak);
    }

    static string InsertHyphens(string text, Span<byte> gaps, char hyphen)
    {
        int length = text.Length;
        for (int i = 1; i <= text.Length; i++) length += gaps[i] & 1;
        if (length == text.Length) return text;

        Span<char> result = length <= MaxStackLength ? stackalloc char[length] : new char[length];
        int written = 0;
        for (int i = 0; i < text.Length; i++)
        {
            if ((gaps[i + 1] & 1) == 1) result[written++] = hyphen;
            result[written++] = text[i];
        }

        return new(result);
    }

    /// <summary>
    /// Adds a hyphenation pattern such as "hy3p", or an exception such as "ta-ble" that fixes a word.
    /// </summary>
    void AddPattern(string pattern)
    {
        bool isException = pattern.Contains('-');
        byte defaultValue = isException ? ExceptionNoBreak : (byte)0;
        var letters = new List<char>();
        var values = new List<byte>();
        byte gapValue = defaultValue;
        foreach (char character in pattern)
        {
            if (character == '-')
            {
                gapValue = ExceptionBreak;
            }
            else if (char.IsAsciiDigit(character))
            {
                gapValue = (byte)(character - '0');
            }
            else
            {
                letters.Add(Normalize(character));
                values.Add(gapValue);
                gapValue = defaultValue;
            }
        }

        if (!isException && gapValue > 0) values.Add(gapValue);         // the gap after the last letter
        patterns[string.Concat(letters)] = [.. values];
    }
}
