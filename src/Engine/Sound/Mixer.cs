namespace Engine;

/// <summary>
/// The software audio mixer: voices are summed into groups, and groups into the master group. The audio thread calls
/// only <see cref="Mix"/>; a test can call that too, to inspect the output.
/// </summary>
public static class Mixer
{
    /// <summary>Sample frames per second of all audio. A frame is one sample for each stereo channel.</summary>
    public const int SampleRate = 48_000;

    /// <summary>The number of sample frames mixed at a time (10 ms). Volume changes ramp across one block.</summary>
    internal const int BlockFrames = SampleRate / 100;

    /// <summary>The root mixer group, through which all audio passes.</summary>
    public static MixerGroup Master { get; } = new("Master");

    static readonly Dictionary<string, MixerGroup> groups = new() { [Master.Name] = Master };

    // As many slots as sounds have ever played at once. Copy-on-write, because the audio thread reads it without a
    // lock.
    [OutlivesRestart("sounds stopped by a restart still have to fade out")]
    static volatile Playback[] playbacks = [];

    /// <summary>The names of all mixer parameters: the volume and the low-pass cutoff of each group.</summary>
    public static IEnumerable<string> ParameterNames =>
        groups.Keys.SelectMany(static group => MixerGroup.ParameterNames, static (group, name) => group + name);

    /// <summary>
    /// The object from whose position spatial sound is heard. Unless one is set, it is the main camera's, or else any
    /// active camera's.
    /// </summary>
    public static SceneObject? Listener
    {
        get => field.Alive ?? (Camera.Main ?? Camera.Active.FirstOrDefault())?.Object;
        set;
    }

    /// <summary>Creates a mixer group if necessary, sets its volume and turns off its low-pass filter.</summary>
    /// <param name="decibels">The volume of the group.</param>
    /// <param name="parent">The parent of a new group; null for the master group.</param>
    public static void SetGroup(string name, float decibels, MixerGroup? parent = null)
    {
        if (!groups.TryGetValue(name, out var group))
        {
            group = new(name);
            groups[name] = group;
            (parent ?? Master).AddChild(group);
        }

        group.Volume.TrySet(decibels);
        group.Cutoff.TrySet(MixerGroup.MaxCutoff);
    }

    /// <summary>
    /// Reads a mixer parameter by name. Each group has two: its volume in decibels ("MusicVolume") and its low-pass
    /// cutoff in hertz ("MusicCutoff"). Returns false for an unknown name.
    /// </summary>
    public static bool TryGetParameter(string name, out float value)
    {
        var parameter = FindParameter(name);
        value = parameter?.Value ?? 0;
        return parameter is not null;
    }

    /// <summary>Sets a mixer parameter by name, clamped to its range. False for an unknown name or NaN.</summary>
    public static bool TrySetParameter(string name, float value) => FindParameter(name)?.TrySet(value) ?? false;

    /// <summary>Returns whether a clip is playing or paused, or is fading out after it was stopped.</summary>
    public static bool IsPlaying(SoundClip clip)
    {
        foreach (var playback in playbacks)
        {
            if (playback.Owner is not null && playback.Clip == clip) return true;
        }
        return false;
    }

    /// <summary>Fills a buffer with the next interleaved stereo samples of everything that is playing.</summary>
    public static void Mix(Span<float> output)
    {
        while (output.Length > 0)
        {
            var block = output[..Math.Min(output.Length, BlockFrames * 2)];
            foreach (var playback in playbacks) playback.Mix(block.Length / 2);

            block.Clear();
            Master.MixInto(block);
            foreach (ref float sample in block) sample = SoftClip(sample);

            output = output[block.Length..];
        }
    }

    /// <summary>Converts a duration in seconds to a number of audio sample frames, rounding down.</summary>
    internal static int ToFrames(float seconds) => (int)(seconds * SampleRate);

    /// <summary>
    /// Moves all spatial sounds to their objects. Without an audio device it also advances every sound, so that it ends
    /// on time.
    /// </summary>
    internal static void Update(float seconds)
    {
        AudioDevice.Refresh();
        foreach (var playback in playbacks)
        {
            if (playback.Owner is { SpatialBlend: > 0 } voice) voice.UpdateSpatialization();
            if (!AudioDevice.IsOpen) playback.Skip(ToFrames(seconds));
        }
    }

    /// <summary>Starts to render the clips of all sounds that are playing, unless they have been rendered.</summary>
    internal static void LoadPlayingClips()
    {
        foreach (var playback in playbacks) playback.Owner?.Clip?.Load(playback.ClipFrame);
    }

    /// <summary>Starts a sound in a free slot, and returns the slot. It belongs to the sound until that ends.</summary>
    /// <inheritdoc cref="Playback.Start"/>
    internal static Playback Play(Voice voice, SoundClip clip, float delay, int frame)
    {
        var playback = Array.Find(playbacks, static slot => slot.Owner is null);
        if (playback is null)
        {
            playback = new();
            playbacks = [.. playbacks, playback];
        }

        playback.Start(voice, clip, delay, frame);
        return playback;
    }

    internal static MixerGroup GetGroup(string name) =>
        groups.GetValueOrDefault(name)
        ?? throw new ContentError($"there is no mixer group '{name}'{Spelling.Suggest(name, groups.Keys)}");

    static MixerParameter? FindParameter(string name)
    {
        foreach (var (groupName, group) in groups)
        {
            if (!name.StartsWith(groupName, StringComparison.Ordinal)) continue;
            if (group.FindParameter(name.AsSpan(groupName.Length)) is { } parameter) return parameter;
        }
        return null;
    }

    /// <summary>Soft-clipping limiter: leaves quiet samples alone and keeps audio peaks within -1..1.</summary>
    static float SoftClip(float sample)
    {
        const float Knee = 0.8f;
        float magnitude = MathF.Abs(sample);
        if (magnitude <= Knee) return sample;

        return MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh((magnitude - Knee) / (1 - Knee)), sample);
    }
}
