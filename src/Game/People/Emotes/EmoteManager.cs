using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The registry of named scripted sequences ("emotes"). Several objects may offer a sequence of the same name: a
/// trigger plays them all, and ends when all have finished. A name plays at most once at a time.
/// </summary>
public sealed class EmoteManager : Component
{
    readonly Dictionary<string, List<Emote>> emoteDict = [];        // each list in the order of registration
    readonly Dictionary<string, Playback> activeEmotes = [];

    /// <summary>The manager that start-up has created, or null before that.</summary>
    public static EmoteManager? Instance { get => field.Alive; private set; }

    /// <summary>The names under which sequences are or were registered, as a new list.</summary>
    public List<string> SubscribedEmotes => [.. emoteDict.Keys];

    /// <summary>The start-up step that creates the manager, which outlasts scene changes.</summary>
    public static void Init() => World.Add(new SceneObject(nameof(EmoteManager)) { Components = [new EmoteManager()] });

    /// <summary>Returns a coroutine that plays all sequences of a name to their end.</summary>
    public static IEnumerator TriggerEmote(string name)
    {
        if (Instance is not { } manager || manager.GetEmotes(name) is []) yield break;

        if (manager.activeEmotes.ContainsKey(name))
        {
            Log.Warning($"Emote {name} was triggered while it was still playing.");
            while (IsEmoteActive(name)) yield return null;
            yield break;
        }

        var playback = manager.activeEmotes[name] = new();
        try
        {
            playback.Start(manager.GetEmotes(name));
            while (playback.IsWaiting && IsCurrent())
            {
                playback.DropFinishedWaits();
                yield return null;
            }
        }
        finally
        {
            // Also when the coroutine is stopped or fails: the name could otherwise never be played again.
            if (IsCurrent()) manager.Stop(name);
        }

        bool IsCurrent() => manager.activeEmotes.GetValueOrDefault(name) == playback;
    }

    /// <summary>Plays all sequences of a name without waiting for them.</summary>
    public static void TriggerEmoteInstant(string name) => Instance?.StartCoroutine(TriggerEmote(name));

    /// <summary>Stops all sequences that are registered under a name.</summary>
    public static void StopEmote(string name) => Instance?.Stop(name);

    public static bool IsEmoteActive(string name) => Instance?.activeEmotes.ContainsKey(name) == true;

    public static void AddEmote(Emote emote)
    {
        if (Instance is not { } manager) return;

        manager.emoteDict.TryAdd(emote.FullName, []);
        manager.emoteDict[emote.FullName].Add(emote);
    }

    /// <summary>Unregisters a sequence, and stops it if it is playing.</summary>
    public static void RemoveEmote(Emote emote)
    {
        if (Instance is not { } manager) return;

        // Searched in every list, because the prefix of a destroyed or renamed object is no longer what it was.
        foreach (var (name, emotes) in manager.emoteDict.ToArray())
        {
            if (!emotes.Remove(emote)) continue;
            if (manager.activeEmotes.GetValueOrDefault(name)?.Forget(emote) == true) emote.StopEmote();
        }
    }

    protected override void OnCreated()
    {
        Instance = this;
        GameInitializerManaged.OnAppilcationQuit += StopAll;
    }

    protected override void OnDestroyed() => StopAll();

    Emote[] GetEmotes(string name) => [.. emoteDict.GetValueOrDefault(name) ?? []];

    void Stop(string name)
    {
        activeEmotes.Remove(name);
        foreach (var emote in GetEmotes(name)) emote.StopEmote();
    }

    void StopAll()
    {
        foreach (string name in activeEmotes.Keys.ToArray()) Stop(name);
    }

    /// <summary>One playing of all sequences of a name: which were started, and which are still waited for.</summary>
    sealed class Playback
    {
        readonly List<Emote> started = [];
        readonly List<(Emote Emote, IWait Wait)> waits = [];

        public bool IsWaiting => waits.Count > 0;

        public void Start(Emote[] emotes)
        {
            foreach (var emote in emotes.Reverse())
            {
                started.Add(emote);
                if (emote.StartEmote() is { } wait) waits.Add((emote, wait));
            }
        }

        public void DropFinishedWaits()
        {
            for (int i = waits.Count - 1; i >= 0; i--)
            {
                if (waits[i].Wait.IsDone) waits.RemoveAt(i);
            }
        }

        /// <summary>Stops waiting for a sequence. Returns whether this playback had started it.</summary>
        public bool Forget(Emote emote)
        {
            waits.RemoveAll(entry => entry.Emote == emote);
            return started.Remove(emote);
        }
    }
}
