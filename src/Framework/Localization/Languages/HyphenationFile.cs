using Engine;

namespace Framework;

/// <summary>
/// A parser for a file of hyphenation patterns separated by spaces. A line such as "V = a e i" defines a group named by
/// a capital letter; a pattern with that letter expands to one pattern for each member of the group.
/// </summary>
public static class HyphenationFile
{
    /// <summary>Returns a file's hyphenation patterns, expanded. An undefined group is a content error.</summary>
    public static IEnumerable<string> Parse(string file, string text)
    {
        var groups = new Dictionary<char, string[]>();
        foreach (var line in ContentLine.ReadAll(file, text))
        {
            if (line.Words is [[var name], "=", ..])
            {
                groups[name] = [.. groups.GetValueOrDefault(name, []), .. line.Words.Skip(2).SelectMany(Expand)];
                continue;
            }

            foreach (string pattern in line.Words.SelectMany(Expand)) yield return pattern;

            IEnumerable<string> Expand(string pattern)
            {
                if (pattern.FirstOrDefault(static sign => !IsPartOfPattern(sign)) is not '\0' and var stray)
                    throw line.Error($"'{pattern}' has a '{stray}': a pattern has letters, digits, '.' and '-'");

                int index = pattern.AsSpan().IndexOfAnyInRange('A', 'Z');
                if (index < 0) return [pattern];
                if (!groups.TryGetValue(pattern[index], out var members))
                    throw line.Error($"'{pattern}' uses the undefined group {pattern[index]}");

                return members.SelectMany(member => Expand(pattern[..index] + member + pattern[(index + 1)..]));
            }
        }
    }

    static bool IsPartOfPattern(char sign) => char.IsLetterOrDigit(sign) || sign is '.' or '-' or '\'' or '’';
}
