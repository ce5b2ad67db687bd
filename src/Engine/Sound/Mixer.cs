namespace Engine;

/// <summary>
/// Everything that sounds, put together: voices flow into groups, groups into <see cref="Master"/>. The sound thread calls
/// <see cref="Mix"/> and nothing else; a test may call it too and listen.
/// </summary>
public static class Mixer
{
    public const int SampleRate = 48_000;                     // frames a second; a frame is one sample for each ear
    internal const int BlockFrames = SampleRate / 100;        // volumes glide from block to block

    /// <summary>Where everything comes together.</summary>
    public static MixerGroup Master { get; } = new("Master");

    static readonly Dictionary<string, MixerGroup> groups = new() { [Master.Name] = Master };
    [OutlivesRestart("what a restart ends still has to fade out")]
    static volatile Playback[] playing = [];            // never changed, only replaced: the sound thread may be reading it

    /// <summary>Places are heard from the camera that the player looks through, or else from any.</summary>
    public static SceneObject? Listener => (Camera.Main ?? Camera.Active.FirstOrDefault())?.Object;

    /// <summary>Makes a group, or gives it back its own level.</summary>
    /// <param name="level">How loud it is when nobody has turned it down, in decibels.</param>
    /// <param name="into">Where it flows, and is turned down with everything else there; nothing stands for Master.</param>
    public static void SetGroup(string name, float level, MixerGroup? into = null)
    {
        if (!groups.TryGetValue(name, out var group)) (into ?? Master).Add(groups[name] = group = new(name));
        group.Volume.TrySet(level);
        group.Cutoff.TrySet(MixerGroup.Open);
    }

    internal static MixerGroup GetGroup(string name) =>
        groups.GetValueOrDefault(name) ?? throw new ContentError($"there is no mixer group '{name}'{Spelling.Suggest(name, groups.Keys)}");

    /// <summary>Each group offers its volume in decibels ("MusicVolume") and the highest pitch it lets through in hertz ("MusicCutoff").</summary>
    public static bool TryGetParameter(string parameter, out float value)
    {
        var found = Find(parameter);
        value = found?.Value ?? 0;
        return found is not null;
    }

    /// <summary>Keeps to what the parameter can be; false when there is no such parameter.</summary>
    public static bool TrySetParameter(string parameter, float value) => Find(parameter)?.TrySet(value) ?? false;

    /// <summary>The next sound, left and right in turn.</summary>
    public static void Mix(Span<float> output)
    {
        while (output.Length > 0)
        {
            var block = output[..Math.Min(output.Length, BlockFrames * 2)];
            foreach (var playback in playing) playback.Mix(block.Length / 2);
            block.Clear();
            Master.FlowInto(block);
            foreach (ref float sample in block) sample = Soften(sample);
            output = output[block.Length..];
        }
    }

    /// <summary>Time passes for all sounds, though nobody hears them.</summary>
    internal static void Skip(float seconds)
    {
        foreach (var playback in playing) playback.Skip((int)(seconds * SampleRate));
    }

    internal static void Add(Playback playback) => playing = [.. Array.FindAll(playing, static other => !other.IsOver), playback];

    static MixerParameter? Find(string parameter)
    {
        foreach (var (name, group) in groups)
            if (parameter.StartsWith(name, StringComparison.Ordinal) && group.Find(parameter.AsSpan(name.Length)) is { } found) return found;
        return null;
    }

    /// <summary>Leaves quiet sound as it is and bends the loudest peaks, so that a crowded moment never crackles.</summary>
    static float Soften(float sample)
    {
        const float Knee = 0.8f;
        float loudness = MathF.Abs(sample);
        return loudness <= Knee ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh((loudness - Knee) / (1 - Knee)), sample);
    }
}
