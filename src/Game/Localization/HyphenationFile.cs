using Engine;

namespace Game;

/// <summary>
/// Reads patterns for <see cref="Hyphenation"/>, parted by blanks. Lines such as "V = a e i" give a capital letter a meaning, and a
/// pattern with it stands for one with each of those.
/// </summary>
static class HyphenationFile
{
    public static IEnumerable<string> Parse(string file, string text)
    {
        var groups = new Dictionary<char, string[]>();
        foreach (var line in ContentLine.ReadAll(file, text))
        {
            if (line.Words is [[var name], "=", ..]) groups[name] = [.. groups.GetValueOrDefault(name, []), .. line.Words.Skip(2).SelectMany(Expand)];
            else
                foreach (string pattern in line.Words.SelectMany(Expand)) yield return pattern;

            IEnumerable<string> Expand(string pattern)
            {
                int place = pattern.AsSpan().IndexOfAnyInRange('A', 'Z');
                if (place < 0) return [pattern];
                if (!groups.TryGetValue(pattern[place], out var members)) throw line.Error($"'{pattern}' speaks of a group {pattern[place]}, and there is none");
                return members.SelectMany(member => Expand(pattern[..place] + member + pattern[(place + 1)..]));
            }
        }
    }
}
