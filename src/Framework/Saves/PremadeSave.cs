using System.Text.Json.Nodes;
using Engine;

namespace Framework;

/// <summary>
/// Reads the premade saves in <c>content/saves</c>. Each is the save of a run that was really played, with its
/// objects as plain JSON. See the README there.
/// </summary>
public static class PremadeSave
{
    public const string Folder = "saves", Extension = ".json", Objects = "objects";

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
}
