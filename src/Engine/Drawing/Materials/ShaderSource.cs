using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The GLSL source of one shader stage, read from a file, with its #include directives expanded.</summary>
sealed partial class ShaderSource
{
    readonly List<string> files = [];           // by the source numbers in the #line directives
    readonly List<string> lines = [];

    public ShaderSource(string file) => Append(Path.GetFullPath(file, AppContext.BaseDirectory));

    public string Text => string.Join('\n', lines) + '\n';

    /// <summary>
    /// The optional defines that a shader's source mentions, each with the name of the shader value that enables it.
    /// GROUND_ON is enabled by the keyword of that name, and HAS_BaseTexture by any value for _BaseTexture.
    /// </summary>
    public (string Define, string ValueName)[] Keywords =>
        [.. KeywordPattern().Matches(Text).Select(match => (match.Value, match.Groups["value"].Value)).Distinct()];

    /// <summary>Replaces the source numbers in a GLSL compiler message with the names of the files.</summary>
    public string WithFileNames(string message) => LocationPattern().Replace(message, match =>
    {
        int fileIndex = int.Parse(match.Groups["file"].ValueSpan, CultureInfo.InvariantCulture);
        if (fileIndex >= files.Count) return match.Value;

        return $"{Path.GetFileName(files[fileIndex])}:{match.Groups["line"].Value}";
    });

    void Append(string file)
    {
        if (files.Contains(file)) return;       // each file is included only once
        if (!File.Exists(file)) throw new ContentError("there is no such shader", file);

        int fileIndex = files.Count;
        files.Add(file);
        lines.Add($"#line 1 {fileIndex}");

        int lineNumber = 0;
        foreach (string line in File.ReadLines(file))
        {
            lineNumber++;
            var include = IncludePattern().Match(line);
            if (!include.Success)
            {
                lines.Add(line);
                continue;
            }

            Append(Path.GetFullPath(include.Groups["path"].Value, Path.GetDirectoryName(file)!));
            lines.Add($"#line {lineNumber + 1} {fileIndex}");
        }
    }

    [GeneratedRegex("^#include \"(?<path>.+)\"")]
    private static partial Regex IncludePattern();

    [GeneratedRegex(@"\b((?<value>[A-Z_]+_ON)|HAS(?<value>_\w+))\b")]
    private static partial Regex KeywordPattern();

    [GeneratedRegex(@"\b(?<file>\d+):(?<line>\d+)")]
    private static partial Regex LocationPattern();
}
