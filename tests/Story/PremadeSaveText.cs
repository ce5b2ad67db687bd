using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Framework;

namespace Story;

/// <summary>Writes the text of a premade save, which <see cref="PremadeSave"/> reads.</summary>
static class PremadeSaveText
{
    /// <summary>Keeps quotes and angle brackets readable.</summary>
    static readonly JsonSerializerOptions format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// Returns the text of a premade save from that of a save file: one line for each member of each object.
    /// </summary>
    public static string FromSaveFile(string saveFile)
    {
        var save = SaveJson.Read<GameSave>(saveFile)!;
        var header = JsonNode.Parse(saveFile)!.AsObject();
        header.Remove(nameof(GameSave._saveStringDict));
        header.Remove(nameof(GameSave._typeDict));

        var objects = save._saveStringDict.Select(static one =>
            $"    {Write(one.Key)}: {WriteMembers(JsonNode.Parse(one.Value)!, indent: 6)}");
        string members = WriteMembers(header, indent: 2).TrimEnd('}').TrimEnd();
        return $"{members},\n  \"{PremadeSave.Objects}\": {{\n{string.Join(",\n", objects)}\n  }}\n}}\n";
    }

    static string WriteMembers(JsonNode value, int indent)
    {
        string margin = new(' ', indent);
        var members = value.AsObject().Select(member => $"{margin}{Write(member.Key)}: {Write(member.Value)}");
        return $"{{\n{string.Join(",\n", members)}\n{margin[2..]}}}";
    }

    static string Write<T>(T value) => JsonSerializer.Serialize(value, format);
}
