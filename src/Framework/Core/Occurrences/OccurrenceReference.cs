using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Engine;

namespace Framework;

/// <summary>
/// A reference from content to one happening in the run's history, by asset and action:
/// <c>{ "_asset": "location_Harbour", "occurrenceAction": "Visited" }</c>. The actions that an asset supports are the
/// constants of its class whose names begin with <c>OC_</c>; any other action fails the load.
/// </summary>
public sealed class OccurrenceReference : IUpdatable, IValidatable
{
    public required Asset _asset;
    public required string occurrenceAction;

    /// <summary>
    /// Whether this reference means the history of the asset's whole type instead of the asset's own.
    /// </summary>
    public bool isType;

    int? key;

    /// <summary>The key of the happening's record in the <see cref="OccurrenceManager"/>.</summary>
    internal int Key => key ??= isType
        ? _asset.GetType().GetOccuredHash(occurrenceAction)
        : _asset.GetOccuredHash(occurrenceAction);

    /// <summary>
    /// Refers to the occurrence of an asset that simply occurs, such as an event or the end of a dialogue, so that
    /// content can write just its name.
    /// </summary>
    public static implicit operator OccurrenceReference(Asset asset)
    {
        var reference = new OccurrenceReference { _asset = asset, occurrenceAction = "Occured" };
        reference.Validate();
        return reference;
    }

    /// <summary>Records in the run's history that the happening occurred today.</summary>
    public void SetOccurred() => OccurrenceManager.Instance.SetOccured(Key);

    /// <summary>Clears the referenced happening from the run's history, as if it had never happened.</summary>
    public void ResetOccured() => OccurrenceManager.Instance.ResetOccured(Key);

    /// <summary>
    /// Looks up the happening's record in the run's history. A record can exist although it
    /// has not happened.
    /// </summary>
    public bool TryGetOccurence([NotNullWhen(true)] out Occurence? occurence) =>
        OccurrenceManager.Instance.TryGetOccurence(Key, out occurence);

    public void Validate()
    {
        string[] actions = [.. GetActions(_asset.GetType()), .. GetActions(typeof(AssetOccurrenceExtension))];
        if (actions.Contains(occurrenceAction)) return;

        string suggestion = Spelling.SuggestOrList(occurrenceAction, actions);
        throw new ContentError(
            $"{_asset} has no occurrence action '{occurrenceAction}'{suggestion}",
            $".{nameof(occurrenceAction)}");
    }

    void IUpdatable.Setup(Action changed) => OccurrenceManager.Instance.SubscribeOccurence(Key, changed);

    void IUpdatable.Dispose(Action changed)
    {
        if (OccurrenceManager.HasInstance) OccurrenceManager.Instance.UnsubscribeOccurence(Key, changed);
    }

    static IEnumerable<string> GetActions(Type type) =>
        from constant in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy)
        where constant.Name.StartsWith("OC_", StringComparison.Ordinal)
        select (string)constant.GetValue(null)!;
}
