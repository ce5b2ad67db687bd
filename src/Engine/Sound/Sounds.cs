namespace Engine;

/// <summary>All sounds, by name.</summary>
public static class Sounds
{
    [OutlivesRestart("sounds stay as they are while the program runs")]
    static readonly Dictionary<string, SoundClip> clips = [];

    public static IReadOnlyCollection<SoundClip> All => clips.Values;

    /// <summary>Reads recipes. Their sounds are made when they are first played, or asked to load.</summary>
    public static void Read(IEnumerable<(string Name, string Text)> files)
    {
        foreach (var clip in new RecipeReader().Read(files)) clips[clip.Name] = clip;
    }

    public static SoundClip Get(string name) => clips.GetValueOrDefault(name) ??
        throw new ContentError($"there is no sound '{name}'{Spelling.Suggest(name, clips.Keys)}");
}
