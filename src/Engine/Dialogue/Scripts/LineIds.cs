using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Gives every line of the scripts an id of its own, by which translations find it for ever. Nothing else in a file changes,
/// and a file is replaced whole or not at all.
/// </summary>
public static partial class LineIds
{
    const int Column = 80;          // ids stand to the right of the words, out of the way

    static readonly UTF8Encoding strict = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    public static bool IsValid(string id) => Id().Match(id).Length == id.Length;

    /// <returns>How many lines got an id.</returns>
    public static int AddMissing(string folder)
    {
        var files = Directory.GetFiles(folder, "*.txt", SearchOption.AllDirectories).ToDictionary(file => file, Read);
        var used = files.Values.SelectMany(text => Id().Matches(text)).Select(id => id.Value).ToHashSet();
        int before = used.Count;
        foreach (var (file, text) in files)
        {
            string complete = string.Join('\n', text.Split('\n').Select(row => Complete(row, used)));
            if (complete != text) AtomicFile.Write(file, complete);
        }
        return used.Count - before;
    }

    /// <summary>Keeps a byte order mark, and refuses what it would damage.</summary>
    static string Read(string file)
    {
        try { return strict.GetString(File.ReadAllBytes(file)); }
        catch (DecoderFallbackException) { throw new ContentError("save this file as UTF-8", file); }
    }

    static string Complete(string source, HashSet<string> used)
    {
        var row = new ScriptSourceLine(source);
        if (!row.IsSpoken || row.LineId is not null) return source;
        string id;
        do id = $"line:{Random.Shared.Next():x8}"; while (!used.Add(id));
        string code = source.TrimEnd(), end = source[code.Length..];
        return $"{code[..^row.Comment.Length],-Column} #{id}{row.Comment}{end}";
    }

    [GeneratedRegex("line:[0-9a-fA-F]{6,8}")]
    private static partial Regex Id();
}
