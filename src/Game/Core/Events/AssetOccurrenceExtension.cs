using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Remembers what happened to a piece of content: <c>harbour.SetOccured("Visited")</c>.</summary>
public static class AssetOccurrenceExtension
{
    public static int GetOccuredHash(this Asset asset, string action) => asset.name.ToHash(action);

    /// <summary>One memory for all assets of a kind.</summary>
    public static int GetOccuredHash(this Type type, string action) => KindRegistry.NameOf(type).ToHash(action);

    public static void SetOccured(this Asset asset, string action) => OccurrenceManager.Instance.SetOccured(asset.GetOccuredHash(action));
    public static void SetOccuredNonPersistent(this Asset asset, string action) =>
        OccurrenceManager.Instance.SetOccuredNonPersistent(asset.GetOccuredHash(action));
    public static void ResetOccured(this Asset asset, string action) => OccurrenceManager.Instance.ResetOccured(asset.GetOccuredHash(action));
    public static bool HasOccured(this Asset asset, string action) => OccurrenceManager.Instance.HasOccured(asset.GetOccuredHash(action));

    /// <summary>True when it has happened; a record that was made for listeners or reset is handed out all the same.</summary>
    public static bool TryGetOccurence(this Asset asset, string action, [NotNullWhen(true)] out Occurence? occurence) =>
        OccurrenceManager.Instance.TryGetOccurence(asset.GetOccuredHash(action), out occurence) && occurence.HasOccured;
}
