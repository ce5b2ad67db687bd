using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Something that can happen to an asset, as content names it: <c>{ "_asset": "location_Harbour", "occurrenceAction": "Visited" }</c>.</summary>
public sealed class OccurrenceReference : IUpdatable
{
    public required Asset _asset;
    public required string occurrenceAction;
    public bool isType;                     // to any asset of its kind

    int? key;

    int Key => key ??= isType ? _asset.GetType().GetOccuredHash(occurrenceAction) : _asset.GetOccuredHash(occurrenceAction);

    public void ResetOccured() => OccurrenceManager.Instance.ResetOccured(Key);
    public bool TryGetOccurence([NotNullWhen(true)] out Occurence? occurence) => OccurrenceManager.Instance.TryGetOccurence(Key, out occurence);

    void IUpdatable.Setup(Action changed) => OccurrenceManager.Instance.SubscribeOccurence(Key, changed);
    void IUpdatable.Dispose(Action changed) => OccurrenceManager.Instance.UnsubscribeOccurence(Key, changed);
}
