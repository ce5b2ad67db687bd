namespace Engine;

/// <summary>Holds the sound and music clips that the recipe files define, and finds them by name.</summary>
public static class SoundLibrary
{
    const string CacheReason = "rendered clips are a cache that is slow to fill";

    [OutlivesRestart(CacheReason)] static (string Name, string Text)[] loadedFiles = [];
    [OutlivesRestart(CacheReason)] static Dictionary<string, SoundClip> clips = [];
    [OutlivesRestart(CacheReason)] static ContentError? mistakes;

    public static IReadOnlyCollection<SoundClip> All => clips.Values;

    /// <summary>
    /// Parses sound recipe files and replaces the library's clips with theirs, unless the files are unchanged. A clip's
    /// samples are not rendered until it is loaded or played.
    /// </summary>
    /// <exception cref="ContentError">A recipe has an error.</exception>
    public static void LoadRecipes(IEnumerable<(string Name, string Text)> files)
    {
        mistakes = null;
        (string, string)[] newFiles = [.. files];
        if (newFiles.SequenceEqual(loadedFiles)) return;

        try
        {
            clips = new SoundRecipeParser().Parse(newFiles).ToDictionary(clip => clip.Name);
            loadedFiles = newFiles;
        }
        catch (ContentError error)
        {
            mistakes = error;
            throw;
        }
    }

    /// <summary>
    /// Renders the short clips that something can play, so that none is late the first time. Works in the background,
    /// one clip at a time. Does nothing without an audio device.
    /// </summary>
    public static async Task PreloadShortClips()
    {
        foreach (var clip in clips.Values)
        {
            if (AudioDevice.IsOpen && clip.IsRequested && !clip.IsLarge) await clip.Load().ConfigureAwait(false);
        }
    }

    /// <summary>Returns the sound or music clip with the given name.</summary>
    /// <exception cref="ContentError">No recipe has that name, or they could not be loaded.</exception>
    public static SoundClip Get(string name)
    {
        if (mistakes is not null) throw mistakes;
        if (!clips.TryGetValue(name, out var clip))
            throw new ContentError($"there is no sound '{name}'{Spelling.Suggest(name, clips.Keys)}");

        clip.IsRequested = true;
        return clip;
    }
}
