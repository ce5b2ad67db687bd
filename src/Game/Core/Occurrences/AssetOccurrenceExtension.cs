using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>
/// Records and queries what has happened in the run to an asset, or to a type of asset as a whole:
/// <c>harbour.SetOccured("Visited")</c>. The record of an asset and the record of its type are independent.
/// </summary>
public static class AssetOccurrenceExtension
{
    /// <summary>Occurrence actions that any asset can have: its "new" mark was set, or was cleared.</summary>
    public const string OC_NEW = "New", OC_NOT_NEW = "NotNew";

    /// <summary>Returns the key under which an action that happened to an asset is recorded and saved.</summary>
    public static int GetOccuredHash(this Asset asset, string action) => asset.name.ToHash(action);

    /// <summary>Returns the key of the occurrence record that all assets of one type share for an action.</summary>
    public static int GetOccuredHash(this Type type, string action) => KindRegistry.NameOf(type).ToHash(action);

    /// <summary>Records in the run that an action happened to an asset today.</summary>
    public static void SetOccured(this Asset asset, string action) =>
        OccurrenceManager.Instance.SetOccured(asset.GetOccuredHash(action));

    /// <summary>Records in the run that an action happened today to some asset of a type.</summary>
    public static void SetOccured(this Type type, string action) =>
        OccurrenceManager.Instance.SetOccured(type.GetOccuredHash(action));

    /// <summary>Records that an action happened to an asset today, in a record that is never saved.</summary>
    public static void SetOccuredNonPersistent(this Asset asset, string action) =>
        OccurrenceManager.Instance.SetOccuredNonPersistent(asset.GetOccuredHash(action));

    /// <summary>
    /// Records that an action happened today to some asset of a type, in a record that is never saved.
    /// </summary>
    public static void SetOccuredNonPersistent(this Type type, string action) =>
        OccurrenceManager.Instance.SetOccuredNonPersistent(type.GetOccuredHash(action));

    /// <summary>Clears an asset's occurrence record for an action, as if the action had never happened.</summary>
    public static void ResetOccured(this Asset asset, string action) =>
        OccurrenceManager.Instance.ResetOccured(asset.GetOccuredHash(action));

    /// <summary>Clears the occurrence record that all assets of a type share for an action.</summary>
    public static void ResetOccured(this Type type, string action) =>
        OccurrenceManager.Instance.ResetOccured(type.GetOccuredHash(action));

    public static bool HasOccured(this Asset asset, string action) =>
        OccurrenceManager.Instance.HasOccured(asset.GetOccuredHash(action));

    /// <summary>
    /// Returns whether an action has happened to an asset. The record is handed out whenever one exists, also if it was
    /// reset or was created only for subscribers.
    /// </summary>
    public static bool TryGetOccurence(this Asset asset, string action, [NotNullWhen(true)] out Occurence? occurence) =>
        OccurrenceManager.Instance.TryGetOccurence(asset.GetOccuredHash(action), out occurence) && occurence.HasOccured;
}
