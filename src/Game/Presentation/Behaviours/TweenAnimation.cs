using Engine;

namespace Game;

/// <summary>A component that offers tweens of its object by name, so that scripts can play them.</summary>
public class TweenAnimation : Component
{
    readonly Dictionary<string, Tween> built = [];

    /// <summary>For each name, the function that builds the tween from the object's present state.</summary>
    public Dictionary<string, Func<Tween>> Factories { get; } = [];

    /// <summary>Returns the tween of a name, building it on first use, or null if there is no such name.</summary>
    public Tween? Get(string id) => built.GetValueOrDefault(id) ?? Rebuild(id);

    /// <summary>Stops the tween of a name and builds it anew. Returns null if there is no such name.</summary>
    public Tween? Rebuild(string id)
    {
        if (!Factories.TryGetValue(id, out var create)) return null;

        built.GetValueOrDefault(id)?.Stop();
        built[id] = create();
        return built[id];
    }

    /// <summary>Plays the tween of a name forwards from where it is.</summary>
    public void Play([TweenName] string id) => Find(id)?.Play();

    /// <summary>Plays the tween of a name backwards from where it is.</summary>
    public void PlayBackwards([TweenName] string id) => Find(id)?.PlayBackwards();

    /// <summary>Plays the tween of a name from its beginning.</summary>
    public void Restart([TweenName] string id) => Find(id)?.Restart();

    /// <summary>Puts the tween of a name back to its beginning, from where it can be played again.</summary>
    public void Rewind([TweenName] string id) => Find(id)?.Rewind();

    /// <summary>Stops all of the component's tweens where they are.</summary>
    public void Pause()
    {
        foreach (var tween in built.Values) tween.Stop();
    }

    protected override void OnDisabled() => Pause();

    Tween? Find(string id)
    {
        var tween = Get(id);
        if (tween is null) Log.Warning($"{this} has no tween '{id}'{Spelling.SuggestOrList(id, Factories.Keys)}");
        return tween;
    }
}
