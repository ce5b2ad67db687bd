using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The source of one shader, put together from its file and those it includes: <c>#include "common.glsl"</c>.</summary>
sealed partial class ShaderSource
{
    readonly List<string> files = [], lines = [];

    public ShaderSource(string file) => Append(Path.GetFullPath(file, AppContext.BaseDirectory));

    public string Text => string.Join('\n', lines) + '\n';

    /// <summary>What it can be compiled with, and the value that has to be there for it: the keyword GROUND_ON itself, or _BaseTexture for HAS_BaseTexture.</summary>
    public (string Name, string Value)[] Keywords => [.. Switch().Matches(Text).Select(static match => (match.Value, match.Groups["value"].Value)).Distinct()];

    /// <summary>Puts a file's name where the compiler knows only its number.</summary>
    public string WithFileNames(string message) => PlaceInMessage().Replace(message, match =>
    {
        int file = int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture);
        return file < files.Count ? $"{Path.GetFileName(files[file])}:{match.Groups[2].Value}" : match.Value;
    });

    void Append(string file)
    {
        if (files.Contains(file)) return;       // two files may ask for the same functions
        if (!File.Exists(file)) throw new ContentError("there is no such shader", file);
        int number = files.Count, row = 0;
        files.Add(file);
        lines.Add($"#line 1 {number}");
        foreach (string line in File.ReadLines(file))
        {
            row++;
            if (Include().Match(line) is { Success: true } include)
            {
                Append(Path.GetFullPath(include.Groups[1].Value, Path.GetDirectoryName(file)!));
                lines.Add($"#line {row + 1} {number}");
            }
            else lines.Add(line);
        }
    }

    [GeneratedRegex("^#include \"(.+)\"")] private static partial Regex Include();
    [GeneratedRegex(@"\b((?<value>[A-Z_]+_ON)|HAS(?<value>_\w+))\b")] private static partial Regex Switch();
    [GeneratedRegex(@"\b(\d+):(\d+)")] private static partial Regex PlaceInMessage();
}
