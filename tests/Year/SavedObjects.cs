using System.Reflection;
using System.Text.Json.Nodes;
using Framework;
using Game;

namespace Year;

/// <summary>Reads the saved objects of a run as a readable tree, and lists the differences of two.</summary>
static class SavedObjects
{
    /// <summary>What two runs cannot have in common.</summary>
    static readonly string[] timeStamps = ["lastEdited", "secondsPlayed", "realWorldticks"];

    /// <summary>
    /// Happenings that may come once more, or not at all, if the game ends meanwhile: a step of the tutorial begins
    /// again, and nobody sees a character off who was still on the way home.
    /// </summary>
    static readonly string[] repeated = [TutorialAsset.OC_Tutorial_Started, Character.OC_Despawned_As_Visitor];

    static readonly Lazy<Dictionary<string, string>> happenings = new(NameHappenings);

    /// <summary>Returns the run that is being played as it would be saved now, without its time stamps.</summary>
    public static JsonNode Read() => Unfold(JsonNode.Parse(GameSave.Instance!.AsJson()))!;

    /// <summary>Lists what differs between two trees, each with its path and both values.</summary>
    public static IEnumerable<string> Compare(JsonNode? a, JsonNode? b, string path = "")
    {
        if (JsonNode.DeepEquals(a, b)) return [];

        return (a, b) switch
        {
            (JsonObject left, JsonObject right) => left.Select(static pair => pair.Key)
                .Union(right.Select(static pair => pair.Key))
                .SelectMany(name => Compare(left[name], right[name], $"{path}/{name}")),
            (JsonArray left, JsonArray right) when left.Count == right.Count => Enumerable.Range(0, left.Count)
                .SelectMany(i => Compare(left[i], right[i], $"{path}/{i}")),
            _ => [$"{path}: {Describe(a)} | {Describe(b)}"],
        };
    }

    static string Describe(JsonNode? node) => node?.ToJsonString() ?? "nothing";

    /// <summary>Turns lists of keys and values into objects, and texts that hold an object's JSON into that.</summary>
    static JsonNode? Unfold(JsonNode? node) => node switch
    {
        JsonObject { Count: 2 } pairs
            when pairs["keyData"] is JsonArray keys && pairs["valueData"] is JsonArray values =>
            new JsonObject(keys.Zip(values, static (key, value) => KeyValuePair.Create(GetName(key), Unfold(value)))
                .Where(static pair => !Array.Exists(repeated, pair.Key.EndsWith))),
        JsonObject members => new JsonObject(members
            .Where(static member => !timeStamps.Contains(member.Key))
            .Select(static member => KeyValuePair.Create(member.Key, Unfold(member.Value)))),
        JsonArray items => new JsonArray([.. items.Select(Unfold)]),
        JsonValue value when value.TryGetValue(out string? text) && text.StartsWith('{') =>
            Unfold(JsonNode.Parse(text)),
        _ => node?.DeepClone(),
    };

    static string GetName(JsonNode? key)
    {
        string text = $"{key}";
        return happenings.Value.GetValueOrDefault(text, text);
    }

    /// <summary>Names the happenings that a run records by the hash of an asset or its class and an action.</summary>
    static Dictionary<string, string> NameHappenings()
    {
        const BindingFlags Constants =
            BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

        string[] actions = [.. GameDefinition.Current.Assemblies
            .SelectMany(static assembly => assembly.GetTypes())
            .SelectMany(static type => type.GetFields(Constants))
            .Where(static field => field.IsLiteral && field.Name.StartsWith("OC_", StringComparison.Ordinal))
            .Select(static field => (string)field.GetRawConstantValue()!)
            .Distinct()];
        var names = CMSManager.AllAssets.SelectMany(static asset => (string[])[asset.name, asset.GetType().Name]);

        var happenings = new Dictionary<string, string>();
        foreach (string name in names.Distinct())
        {
            foreach (string action in actions) happenings[$"{name.ToHash(action)}"] = $"{name} {action}";
        }
        return happenings;
    }
}
