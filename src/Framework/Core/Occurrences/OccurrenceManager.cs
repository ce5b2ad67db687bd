using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>
/// The persistent log of what has happened in a run, keyed by a hash of an asset's name and an action. Content and code
/// use it through <see cref="AssetOccurrenceExtension"/>.
/// </summary>
[Kind("Framework.Save.OccurrenceManager")]
public sealed class OccurrenceManager : SaveableSingleton<OccurrenceManager>
{
    public Dictionary<string, Occurence?> occurenceDictionary = [];     // the old format, keyed by name
    public Dictionary<int, Occurence> occurenceHashDictionary = [];     // the records that get saved

    readonly Dictionary<int, Occurence> occurences = [];

    /// <summary>Names a record for developers to look at, which is not saved.</summary>
    public OccurrenceReference? occurenceReference { get; set; }

    /// <summary>What <see cref="UpdateDisplayedOccurence"/> has found, or null.</summary>
    public Occurence? _occurence { get; private set; }

    public bool HasOccured(int key) => TryGetOccurence(key, out var occurence) && occurence.HasOccured;

    public bool TryGetOccurence(int key, [NotNullWhen(true)] out Occurence? occurence) =>
        occurences.TryGetValue(key, out occurence);

    public void SetOccured(int key) => GetOrAdd(key).SetOccured();
    public void ResetOccured(int key) => GetOrAdd(key).ResetOccured();

    /// <summary>Records a happening that is left out of saves, and so forgotten when the run is loaded again.</summary>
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

    /// <summary>Gives the record named by <see cref="occurenceReference"/> an empty state.</summary>
    public void Add()
    {
        if (occurenceReference is not null) occurences[occurenceReference.Key] = new();
    }

    /// <summary>Deletes the record named by <see cref="occurenceReference"/>, as if nothing had ever asked for it.</summary>
    public void Remove()
    {
        if (occurenceReference is not null) occurences.Remove(occurenceReference.Key);
    }

    /// <summary>Looks up the record named by <see cref="occurenceReference"/>.</summary>
    public void UpdateDisplayedOccurence() =>
        _occurence = occurenceReference is null ? null : occurences.GetValueOrDefault(occurenceReference.Key);

    protected internal override void OnPreSave()
    {
        occurenceHashDictionary = new(occurences.Count);
        foreach (var (key, occurence) in occurences)
        {
            if (occurence is { persistent: true, date: >= 0 }) occurenceHashDictionary.Add(key, occurence);
        }
    }

    protected internal override void OnPreLoad()
    {
        foreach (var (name, old) in occurenceDictionary)
        {
            if (old is { persistent: true }) occurenceHashDictionary.TryAdd(name.ToHash(), old);
        }
        occurenceDictionary = [];

        foreach (var (key, occurence) in occurenceHashDictionary) occurences[key] = occurence;
    }

    Occurence GetOrAdd(int key)
    {
        if (!occurences.ContainsKey(key)) occurences[key] = new();
        return occurences[key];
    }
}
