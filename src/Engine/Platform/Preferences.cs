using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Small facts about this machine and its player that belong to no save. Each change is written at once, where that is possible.</summary>
public static class Preferences
{
    static Dictionary<string, string>? values;

    public static string Get(string name, string otherwise) => Read().GetValueOrDefault(name, otherwise);
    public static int Get(string name, int otherwise) => int.TryParse(Get(name, ""), CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public static void Set(string name, int value) => Set(name, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string name, string value)
    {
        var all = Read();
        if (all.GetValueOrDefault(name) == value) return;
        all[name] = value;
        try { AtomicFile.Write(FilePath, JsonSerializer.Serialize(all)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warning($"[Preferences] {error.Message}"); }
    }

    static string FilePath => Path.Combine(DataFolder.Path, "prefs.json");

    static Dictionary<string, string> Read()
    {
        if (values is not null) return values;
        values = [];
        try
        {
            if (!File.Exists(FilePath)) return values;
            using var json = JsonDocument.Parse(File.ReadAllText(FilePath));        // in no time: the first frame waits for it
            foreach (var entry in json.RootElement.EnumerateObject()) values[entry.Name] = entry.Value.ToString();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Preferences] {error.Message} Beginning anew.");
        }
        return values;
    }
}
