using Engine;

namespace Game;

/// <summary>
/// Finds the places where long words may break, by patterns of letters with digits between them: of all digits that come to
/// lie between two letters the highest counts, an odd one allows a break, an even one forbids it. A full stop is the edge of
/// a word. Tags are left alone.
/// </summary>
public sealed class Hyphenation
{
    const char Edge = '.';
    const byte Never = 12;              // higher than any pattern

    public static readonly Hyphenation None = new([], 0, 0);

    readonly Dictionary<string, byte[]> patterns = [];
    readonly int longest, minToStart, minToEnd;

    /// <param name="minToStart">So many letters stay before a hyphen at least.</param>
    /// <param name="minToEnd">And one more than this behind it.</param>
    public Hyphenation(IEnumerable<string> patterns, int minToStart, int minToEnd)
    {
        (this.minToStart, this.minToEnd) = (minToStart, minToEnd);
        foreach (string pattern in patterns) Add(pattern);
        longest = this.patterns.Keys.Select(static key => key.Length).DefaultIfEmpty().Max();
    }

    public string Hyphenate(string text, char hyphen = RichText.SoftHyphen)
    {
        if (longest == 0 || text == "") return text;
        var marked = string.Create(text.Length + 2, text, static (letters, text) =>
        {
            letters[0] = letters[^1] = Edge;
            for (int i = 0; i < text.Length; i++) letters[i + 1] = char.IsLetter(text[i]) ? char.ToLowerInvariant(text[i]) : Edge;
        });
        Span<byte> gaps = marked.Length <= 1024 ? stackalloc byte[marked.Length] : new byte[marked.Length];
        gaps.Clear();
        Weigh(text, marked, gaps);
        return Join(text, gaps, hyphen);
    }

    /// <summary>Gives every gap its digit. A gap has the number of the letter behind it.</summary>
    void Weigh(string text, string marked, Span<byte> gaps)
    {
        var known = patterns.GetAlternateLookup<ReadOnlySpan<char>>();
        for (int i = 0; i < marked.Length; i++)
        {
            if (i > 0 && i <= text.Length && text[i - 1] == '<')
            {
                KeepWhole(gaps, i);
                int end = text.IndexOf('>', i);
                if (end < 0) return;
                i = end + 1;
            }
            int reach = Math.Min(longest, marked.Length - i);
            for (int length = 1; length <= reach; length++)
            {
                if (!known.TryGetValue(marked.AsSpan(i, length), out var digits)) continue;
                for (int k = 0; k < digits.Length && i + k < gaps.Length; k++) gaps[i + k] = Math.Max(gaps[i + k], digits[k]);
            }
            if (marked[i] == Edge) KeepWhole(gaps, i);
        }
    }

    /// <summary>Nothing breaks too near to a word's edge.</summary>
    void KeepWhole(Span<byte> gaps, int edge)
    {
        int from = Math.Max(0, edge - minToEnd), to = Math.Min(gaps.Length, edge + minToStart + 1);
        gaps[from..to].Fill(Never);
    }

    static string Join(string text, Span<byte> gaps, char hyphen)
    {
        int breaks = 0;
        for (int i = 1; i <= text.Length; i++) breaks += gaps[i] & 1;
        if (breaks == 0) return text;
        Span<char> letters = text.Length + breaks <= 1024 ? stackalloc char[text.Length + breaks] : new char[text.Length + breaks];
        int length = 0;
        for (int i = 0; i < text.Length; i++)
        {
            if ((gaps[i + 1] & 1) == 1) letters[length++] = hyphen;
            letters[length++] = text[i];
        }
        return new(letters);
    }

    /// <summary>"hy3p" or, to settle a word for good, "ta-ble".</summary>
    void Add(string pattern)
    {
        bool isWord = pattern.Contains('-');
        var (letters, digits) = (new List<char>(), new List<byte>());
        byte next = isWord ? (byte)8 : (byte)0;
        foreach (char letter in pattern)
        {
            if (letter == '-') next = 9;
            else if (char.IsAsciiDigit(letter)) next = (byte)(letter - '0');
            else
            {
                letters.Add(letter);
                digits.Add(next);
                next = isWord ? (byte)8 : (byte)0;
            }
        }
        if (!isWord && next > 0) digits.Add(next);
        patterns[string.Concat(letters)] = [.. digits];
    }
}
