using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;

namespace Framework;

/// <summary>
/// Reads and writes the premade saves in <c>content/saves</c>. Each is the save of a run that was really played, with
/// its objects as plain JSON. See the README there.
/// </summary>
public static class PremadeSave
{
    public const string Folder = "saves", Extension = ".json";

    const string Objects = "objects";

    /// <summary>Keeps quotes and angle brackets readable.</summary>
    static readonly JsonSerializerOptions format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Reads a premade save as a new document. Throws if there is none of that name.</summary>
    public static GameSave Read(string name)
    {
        string text = ContentFiles.Read(Folder, name + Extension).Single().Text;
        var document = JsonNode.Parse(text)!.AsObject();
        document.Remove(Objects, out var objects);

        var save = SaveJson.Read<GameSave>(document.ToJsonString(), isStrict: true)!;
        save._saveStringDict = objects!.AsObject().ToDictionary(
            static one => one.Key, static one => one.Value!.ToJsonString());
        save._typeDict = save._saveStringDict.Keys.ToDictionary(static type => type);
        return save;
    }

    /// <summary>
    /// Returns the text of a premade save from that of a save file: one line for each member of each object.
    /// </summary>
    public static string Convert(string saveFile)
    {
        var save = SaveJson.Read<GameSave>(saveFile)!;
        var header = JsonNode.Parse(saveFile)!.AsObject();
        header.Remove(nameof(GameSave._saveStringDict));
        header.Remove(nameof(GameSave._typeDict));

        var objects = save._saveStringDict.Select(static one =>
            $"    {Write(one.Key)}: {WriteMembers(JsonNode.Parse(one.Value)!, indent: 6)}");
        string members = WriteMembers(header, indent: 2).TrimEnd('}').TrimEnd();
        return $"{members},\n  \"{Objects}\": {{\n{string.Join(",\n", objects)}\n  }}\n}}\n";
    }

    static string WriteMembers(JsonNode value, int indent)
    {
        string margin = new(' ', indent);
        var members = value.AsObject().Select(member => $"{margin}{Write(member.Key)}: {Write(member.Value)}");
        return $"{{\n{string.Join(",\n", members)}\n{margin[2..]}}}";
    }

    static string Write<T>(T value) => JsonSerializer.Serialize(value, format);
}
