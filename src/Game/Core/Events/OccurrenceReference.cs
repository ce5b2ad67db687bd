using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Engine;

namespace Game;

/// <summary>Something that can happen to an asset, as content names it: <c>{ "_asset": "location_Harbour", "occurrenceAction": "Visited" }</c>.</summary>
public sealed class OccurrenceReference : IUpdatable, IValidatable
{
    public required Asset _asset;
    public required string occurrenceAction;
    public bool isType;                     // to any asset of its kind

    int? key;

    int Key => key ??= isType ? _asset.GetType().GetOccuredHash(occurrenceAction) : _asset.GetOccuredHash(occurrenceAction);

    public void ResetOccured() => OccurrenceManager.Instance.ResetOccured(Key);
    public bool TryGetOccurence([NotNullWhen(true)] out Occurence? occurence) => OccurrenceManager.Instance.TryGetOccurence(Key, out occurence);

    /// <summary>What can happen to an asset stands in the constants of its class whose names begin with "OC_".</summary>
    void IValidatable.Validate()
    {
        string[] known = [.. from constant in _asset.GetType().GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy)
                             where constant.Name.StartsWith("OC_", StringComparison.Ordinal)
                             select (string)constant.GetValue(null)!];
        if (!known.Contains(occurrenceAction))
            throw new ContentError($"'{occurrenceAction}' never happens to {_asset}{Spelling.SuggestOrList(occurrenceAction, known)}", $".{nameof(occurrenceAction)}");
    }

    void IUpdatable.Setup(Action changed) => OccurrenceManager.Instance.SubscribeOccurence(Key, changed);
    void IUpdatable.Dispose(Action changed) => OccurrenceManager.Instance.UnsubscribeOccurence(Key, changed);
}
