using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Validates and generates the permanent ids by which translations refer to lines of dialogue.</summary>
public static partial class LineIds
{
    const int IdColumn = 80;                    // ids are aligned to the right of the text, out of the writer's way

    /// <summary>Whether a dialogue line id has the permanent form: "line:" and six to eight hex digits.</summary>
    public static bool IsValid(string id) => IdPattern().Match(id).Length == id.Length;

    /// <summary>
    /// Adds a random, unique id to every spoken line and answer without one in a folder of dialogue scripts. Nothing
    /// else in the files changes, and each is replaced atomically.
    /// </summary>
    /// <returns>The number of ids added.</returns>
    public static int AddMissing(string folder)
    {
        var scripts = Directory.GetFiles(folder, "*.txt", SearchOption.AllDirectories).ToDictionary(file => file, Read);
        var usedIds = scripts.Values.SelectMany(text => IdPattern().Matches(text)).Select(id => id.Value).ToHashSet();
        int countBefore = usedIds.Count;

        foreach (var (file, text) in scripts)
        {
            string updated = string.Join('\n', text.Split('\n').Select(line => AddIdIfMissing(line, usedIds)));
            if (updated != text) AtomicFile.Write(file, updated);
        }
        return usedIds.Count - countBefore;
    }

    /// <summary>
    /// Reads the text of a dialogue script file, keeping its byte order mark. Rejects other encodings than UTF-8, which
    /// writing the file back would damage.
    /// </summary>
    static string Read(string file) => TextFile.Check(Encoding.UTF8.GetString(File.ReadAllBytes(file)), file);

    static string AddIdIfMissing(string source, HashSet<string> usedIds)
    {
        var line = new ScriptSourceLine(source);
        if (!line.IsDialogueText || line.LineId is not null) return source;

        string trimmed = source.TrimEnd();
        string code = trimmed[..^line.Comment.Length];
        string trailingSpace = source[trimmed.Length..];
        return $"{code,-IdColumn} #{CreateId(usedIds)}{line.Comment}{trailingSpace}";
    }

    static string CreateId(HashSet<string> usedIds)
    {
        while (true)
        {
            string id = $"line:{Random.Shared.Next():x8}";
            if (usedIds.Add(id)) return id;
        }
    }

    [GeneratedRegex("line:[0-9a-fA-F]{6,8}")]
    private static partial Regex IdPattern();
}
