namespace Game;

/// <summary>
/// Everything that has happened in a run, by a number made of who it happened to and what it was. Content and code reach it
/// through <see cref="AssetOccurrenceExtension"/>.
/// </summary>
public sealed class OccurrenceManager : SaveableSingleton<OccurrenceManager>
{
    public Dictionary<int, Occurence> occurenceHashDictionary = [];

    public bool HasOccured(int key) => TryGetOccurence(key, out var occurence) && occurence.HasOccured;
    public bool TryGetOccurence(int key, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Occurence? occurence) =>
        occurenceHashDictionary.TryGetValue(key, out occurence);

    public void SetOccured(int key) => GetOrAdd(key).SetOccured();
    public void ResetOccured(int key) => GetOrAdd(key).ResetOccured();

    /// <summary>Remembered until the game is saved.</summary>
    public void SetOccuredNonPersistent(int key)
    {
        var occurence = GetOrAdd(key);
        occurence.SetOccured();
        occurence.persistent = false;
    }

    public void SubscribeOccurence(int key, Action action) => GetOrAdd(key).onOccured += action;

    public void UnsubscribeOccurence(int key, Action action)
    {
        if (TryGetOccurence(key, out var occurence)) occurence.onOccured -= action;
    }

    Occurence GetOrAdd(int key) =>
        occurenceHashDictionary.TryGetValue(key, out var known) ? known : occurenceHashDictionary[key] = new();
}
