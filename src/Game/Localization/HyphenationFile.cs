using Engine;

namespace Game;

/// <summary>
/// Reads patterns for <see cref="Hyphenation"/>, parted by blanks; # begins a comment. A line "V = a e i" gives a capital letter
/// a meaning, and a pattern with it stands for one with each of those.
/// </summary>
static class HyphenationFile
{
    public static IEnumerable<string> Read(IEnumerable<string> lines)
    {
        var groups = new Dictionary<char, string[]>();
        foreach (var (index, line) in lines.Index())
        {
            var words = line.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words is [{ Length: 1 } name, "=", .. var members]) groups[name[0]] = members;
            else
                foreach (string pattern in words.SelectMany(word => Expand(word, groups, index + 1))) yield return pattern;
        }
    }

    static IEnumerable<string> Expand(string pattern, Dictionary<char, string[]> groups, int row)
    {
        int place = pattern.AsSpan().IndexOfAnyInRange('A', 'Z');
        if (place < 0) return [pattern];
        var members = groups.GetValueOrDefault(pattern[place]) ?? throw new ContentError($"no line above says what '{pattern[place]}' stands for", $"hyphenation.txt({row})");
        return members.SelectMany(member => Expand(pattern[..place] + member + pattern[(place + 1)..], groups, row));
    }
}
