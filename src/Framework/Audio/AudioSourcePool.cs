using Engine;

namespace Framework;

/// <summary>
/// An object pool of audio sources (voices), for sound effects and music that have none of their own.
/// </summary>
static class AudioSourcePool
{
    const int MAX_STACK_SIZE = 25;              // the most idle voices that are kept

    static readonly List<Voice> idleVoices = [];
    static readonly Dictionary<long, Voice> activeVoices = [];
    static readonly List<(long ID, double Time, bool UsesScaledTime)> scheduledReleases = [];
    static readonly HashSet<SoundClip> clipsToUnload = [];
    static long lastID = 1;
    static SceneObject? root;

    public static bool IsContextActive(AudioPoolContext context) => activeVoices.ContainsKey(context.ID);

    /// <summary>Returns a pooled audio source that is looping the clip with the given name, or null.</summary>
    public static Voice? FindLoop(string clip) => activeVoices.Values
        .FirstOrDefault(voice => voice.Exists() && voice.Clip?.Name == clip && voice is { Loop: true, IsPlaying: true });

    /// <summary>Takes an audio source from the pool, or creates one.</summary>
    public static AudioPoolContext Get()
    {
        idleVoices.RemoveAll(static idle => !idle.Exists());
        var voice = idleVoices.Count > 0 ? idleVoices[0] : CreateVoice();
        idleVoices.Remove(voice);

        if (++lastID == 0) lastID = 1;          // 0 is the empty handle
        activeVoices.Add(lastID, voice);
        voice.Object.Active = true;
        return new(lastID, voice);
    }

    /// <summary>
    /// Stops a playing sound and returns its audio source to the pool, or destroys the source if the pool is full.
    /// </summary>
    public static void Release(long id)
    {
        if (!activeVoices.Remove(id, out var voice) || !voice.Exists()) return;

        StopSourceAndUnload(voice);
        if (idleVoices.Count == MAX_STACK_SIZE)
        {
            voice.Object.Destroy();
            return;
        }

        root!.Add(voice.Object, keepWorldTransform: true);
        voice.Clip = null;
        voice.Object.Active = false;
        idleVoices.Add(voice);
    }

    /// <summary>Returns a playing sound's audio source to the pool after a number of seconds.</summary>
    /// <param name="usesScaledTime">Whether to count scaled time, which stands still while the game is paused.</param>
    public static void ReleaseDelayed(AudioPoolContext context, float seconds, bool usesScaledTime) =>
        scheduledReleases.Add((context.ID, Clock.GetTime(usesScaledTime) + seconds, usesScaledTime));

    /// <summary>Stops an audio source. If its clip is large, that is freed as soon as nothing plays it.</summary>
    public static void StopSourceAndUnload(Voice voice)
    {
        Tween.StopAll(voice);                   // otherwise a long fade would carry over to the voice's next sound
        LoopPositions.Remember(voice);
        if (voice.Clip is { IsLarge: true } clip) UnloadLater(clip);
        voice.Stop();
    }

    /// <summary>Frees the samples of a sound clip as soon as nothing plays it.</summary>
    public static void UnloadLater(SoundClip clip) => clipsToUnload.Add(clip);

    public static string GetPoolLogString()
    {
        var playing = activeVoices.Values
            .Where(static voice => voice.Exists())
            .Select(static voice => voice.Object.Name);
        return $"[AudioSourcePool] Active Pooled Source: {activeVoices.Count}, Sources in Pool:{idleVoices.Count}, "
            + $"Active Sources: {string.Join(", ", playing)}";
    }

    static Voice CreateVoice()
    {
        if (!root.Exists())
            root = World.Add(new SceneObject("Audio Effect Pool") { Components = [new AudioSourcePoolBehavior()] });

        var voice = new Voice();
        root.Add(new SceneObject("Audio Effect Clip") { Components = [voice] });
        return voice;
    }

    static void ReleaseExpired()
    {
        for (int i = scheduledReleases.Count - 1; i >= 0; i--)
        {
            var (id, time, usesScaledTime) = scheduledReleases[i];
            if (time >= Clock.GetTime(usesScaledTime)) continue;

            scheduledReleases.RemoveAt(i);
            Release(id);
        }
    }

    static void UnloadClips()
    {
        foreach (var clip in clipsToUnload)
        {
            if (Mixer.IsPlaying(clip)) continue;

            clipsToUnload.Remove(clip);
            clip.Unload();
        }
    }

    /// <summary>The component that updates the pool of audio sources every frame.</summary>
    sealed class AudioSourcePoolBehavior : Component
    {
        protected override void OnUpdate()
        {
            ReleaseExpired();
            MusicProgramme.Update();
            UnloadClips();
        }
    }
}
