namespace Engine;

/// <summary>All sounds, by name.</summary>
public static class SoundLibrary
{
    const string Reason = "what has been made need not be made again";

    [OutlivesRestart(Reason)] static (string Name, string Text)[] source = [];
    [OutlivesRestart(Reason)] static Dictionary<string, SoundClip> clips = [];

    public static IReadOnlyCollection<SoundClip> All => clips.Values;

    /// <summary>Reads recipes, instead of the last ones. Their sounds are made when they are first played, or asked to load.</summary>
    public static void LoadRecipes(IEnumerable<(string Name, string Text)> files)
    {
        (string, string)[] next = [.. files];
        if (next.SequenceEqual(source)) return;
        clips = new SoundRecipeParser().Read(next).ToDictionary(clip => clip.Name);
        source = next;
    }

    /// <summary>Makes all short sounds, one after another, so that none comes late.</summary>
    public static async Task PreloadShortClips()
    {
        foreach (var clip in clips.Values)
            if (AudioDevice.IsOpen && !clip.IsLarge) await clip.Load().ConfigureAwait(false);
    }

    public static SoundClip Get(string name) => clips.GetValueOrDefault(name) ??
        throw new ContentError($"there is no sound '{name}'{Spelling.Suggest(name, clips.Keys)}");
}
