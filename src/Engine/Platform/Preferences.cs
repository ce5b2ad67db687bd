using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>
/// A small key-value store for data that belongs to the computer and to no save, such as the last window size. Every
/// change is written to disk at once; if that fails, the value lasts until the game ends.
/// </summary>
public static class Preferences
{
    const int MaxFileSize = 1 << 20;

    static Dictionary<string, string>? values;
    static bool isFileUnreachable;      // a file that cannot be read may be intact, and must not be overwritten

    static Dictionary<string, string> Values => values ??= Load();
    static string FilePath => Path.Combine(DataFolder.Path, "prefs.json");

    public static string Get(string name, string fallback) => Values.GetValueOrDefault(name, fallback);

    public static int Get(string name, int fallback) =>
        int.TryParse(Get(name, ""), CultureInfo.InvariantCulture, out int value) ? value : fallback;

    public static void Set(string name, int value) => Set(name, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string name, string value)
    {
        if (Values.GetValueOrDefault(name) == value) return;

        Values[name] = value;
        if (isFileUnreachable) return;

        try
        {
            AtomicFile.Write(FilePath, JsonSerializer.Serialize(Values));
        }
        catch (Exception error) when (Disk.IsFileError(error))
        {
            Log.Warning($"[Preferences] {error.Message}");
        }
    }

    static Dictionary<string, string> Load()
    {
        Dictionary<string, string> loaded = [];
        try
        {
            if (Disk.Current.Read(FilePath, MaxFileSize) is not { } bytes) return loaded;

            // The first frame waits for this, and JsonDocument starts much faster than the serializer.
            using var json = JsonDocument.Parse(new MemoryStream(bytes));
            foreach (var entry in json.RootElement.EnumerateObject()) loaded[entry.Name] = entry.Value.ToString();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException || Disk.IsFileError(error))
        {
            isFileUnreachable = Disk.IsFileError(error);
            Log.Warning($"[Preferences] {error.Message} Using the defaults.");
        }
        return loaded;
    }
}
