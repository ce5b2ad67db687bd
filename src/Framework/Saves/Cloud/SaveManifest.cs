using Engine;

namespace Framework;

/// <summary>One file of a <see cref="SaveManifest"/>.</summary>
public sealed class SaveManifestEntry
{
    public string fileName = "";        // relative to the data folder

    /// <summary>The playing time of the run when the file was last written.</summary>
    public int secondsPlayed;
}

/// <summary>
/// The list of the files that this machine or the cloud holds. Playing times tell whether two copies of a run are the
/// same.
/// </summary>
public sealed class SaveManifest
{
    public List<SaveManifestEntry> entries = [];

    public SaveManifestEntry? GetEntry(string fileName) => entries.Find(entry => entry.fileName == fileName);

    /// <summary>Sets the playing time of a file, adding the file if it is not listed.</summary>
    public void SetEntry(string fileName, int secondsPlayed)
    {
        if (GetEntry(fileName) is { } entry) entry.secondsPlayed = secondsPlayed;
        else entries.Add(new() { fileName = fileName, secondsPlayed = secondsPlayed });
    }

    /// <summary>Removes a file from the list, and returns whether it was there.</summary>
    public bool RemoveEntry(string fileName) => entries.RemoveAll(entry => entry.fileName == fileName) > 0;

    public IEnumerable<string> GetAllFileNames() => entries.Select(static entry => entry.fileName);

    /// <summary>Parses a manifest, and returns null if the text is none.</summary>
    public static SaveManifest? Parse(string text)
    {
        if (!SaveJson.TryRead<SaveManifest>(text, out var manifest)) return null;

        bool isValid = manifest.entries is not null
            && manifest.entries.TrueForAll(static entry => entry is { fileName: not null });
        return isValid ? manifest : null;
    }
}
