using Engine;

namespace Game;

/// <summary>Voices for all sounds that have none of their own. A few are kept for the next sounds.</summary>
static class AudioSourcePool
{
    /// <summary>On the object under which all voices hang that nobody took along.</summary>
    sealed class AudioSourcePoolBehavior : Component
    {
        protected override void OnEnabled() => SceneLoader.OnLocationLoadingStateChanged += UnloadClips;
        protected override void OnUpdate() => ReleaseExpired();
        protected override void OnDisabled() => SceneLoader.OnLocationLoadingStateChanged -= UnloadClips;
    }

    const int MAX_STACK_SIZE = 25;

    static readonly List<Voice> ready = [];
    static readonly Dictionary<long, Voice> active = [];
    static readonly List<(long ID, double End, bool IsInGameTime)> scheduled = [];
    static readonly HashSet<SoundClip> finishedClips = [];
    static long lastID = 1;
    static SceneObject? root;

    public static bool IsContextActive(AudioPoolContext context) => active.ContainsKey(context.ID);

    /// <summary>A silent voice at the place of whoever hears it.</summary>
    public static AudioPoolContext Get()
    {
        ready.RemoveAll(static idle => !idle.Exists());
        var voice = ready.Count > 0 ? ready[0] : Create();
        ready.Remove(voice);
        active.Add(++lastID, voice);
        voice.Object.Position = Mixer.Listener?.Position ?? default;
        voice.Object.Active = true;
        return new(lastID, voice);
    }

    public static void Release(long id)
    {
        if (!active.Remove(id, out var voice) || !voice.Exists()) return;
        StopSourceAndUnload(voice);
        if (ready.Count == MAX_STACK_SIZE)
        {
            voice.Object.Destroy();
            return;
        }
        root!.Add(voice.Object, keepPlace: true);
        voice.Clip = null;
        voice.Object.Active = false;
        ready.Add(voice);
    }

    /// <param name="inGameTime">Waits while the game is paused, as the sound does.</param>
    public static void ReleaseDelayed(AudioPoolContext context, float seconds, bool inGameTime) =>
        scheduled.Add((context.ID, (inGameTime ? Clock.Time : Clock.UnscaledTime) + seconds, inGameTime));

    public static void StopSourceAndUnload(Voice voice)
    {
        Tween.StopAll(voice);               // or a long fade would go on with the next sound
        voice.Stop();
        if (voice.Clip is { IsLarge: true } clip) finishedClips.Add(clip);
    }

    static Voice Create()
    {
        if (!root.Exists()) root = World.Add(new SceneObject("Audio Effect Pool") { Components = [new AudioSourcePoolBehavior()] });
        var voice = new Voice();
        root.Add(new SceneObject("Audio Effect Clip") { Components = [voice] });
        return voice;
    }

    static void ReleaseExpired()
    {
        for (int i = scheduled.Count - 1; i >= 0; i--)
        {
            var (id, end, isInGameTime) = scheduled[i];
            if (end >= (isInGameTime ? Clock.Time : Clock.UnscaledTime)) continue;
            scheduled.RemoveAt(i);
            Release(id);
        }
    }

    /// <summary>Between two scenes, gives back the memory of long clips that nobody plays any more.</summary>
    static void UnloadClips(SceneLoader.SceneLoadingState state)
    {
        if (state != SceneLoader.SceneLoadingState.BeforeLoadingScene) return;
        foreach (var clip in finishedClips)
            if (!active.Values.Any(voice => voice.Exists() && voice.Clip == clip)) clip.Unload();
        finishedClips.Clear();
    }
}
