using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>
/// Extension methods that record and query, in the run's history, what has happened to an asset or to a
/// whole type of asset: <c>harbour.SetOccured("Visited")</c>. An asset's record and its type's are independent.
/// </summary>
public static class AssetOccurrenceExtension
{
    /// <summary>
    /// The names of two happenings that can be recorded for any asset: its "new" mark was set, or was cleared.
    /// </summary>
    public const string OC_NEW = "New", OC_NOT_NEW = "NotNew";

    /// <summary>
    /// Returns the hash key under which the run's history stores a happening of an asset, such as "Visited".
    /// </summary>
    public static int GetOccuredHash(this Asset asset, string action) => asset.name.ToHash(action);

    /// <summary>
    /// Returns the hash key under which the run's history stores a happening for a whole type of asset.
    /// </summary>
    public static int GetOccuredHash(this Type type, string action) => KindRegistry.NameOf(type).ToHash(action);

    /// <summary>
    /// Records in the run's history that something, such as "Visited", has happened to an asset today.
    /// </summary>
    public static void SetOccured(this Asset asset, string action) =>
        OccurrenceManager.Instance.SetOccured(asset.GetOccuredHash(action));

    /// <summary>Records in the run's history that something has happened today to some asset of a type.</summary>
    public static void SetOccured(this Type type, string action) =>
        OccurrenceManager.Instance.SetOccured(type.GetOccuredHash(action));

    /// <summary>
    /// Records in the run's history that something has happened to an asset today, without ever writing that to the
    /// save file.
    /// </summary>
    public static void SetOccuredNonPersistent(this Asset asset, string action) =>
        OccurrenceManager.Instance.SetOccuredNonPersistent(asset.GetOccuredHash(action));

    /// <summary>
    /// Records in the run's history that something has happened today to some asset of a type, without ever writing
    /// that to the save file.
    /// </summary>
    public static void SetOccuredNonPersistent(this Type type, string action) =>
        OccurrenceManager.Instance.SetOccuredNonPersistent(type.GetOccuredHash(action));

    /// <summary>
    /// Clears an asset's happening, such as "Visited", from the run's history, as if it had never happened.
    /// </summary>
    public static void ResetOccured(this Asset asset, string action) =>
        OccurrenceManager.Instance.ResetOccured(asset.GetOccuredHash(action));

    /// <summary>Clears a happening that was recorded for a whole type of asset from the run's history.</summary>
    public static void ResetOccured(this Type type, string action) =>
        OccurrenceManager.Instance.ResetOccured(type.GetOccuredHash(action));

    public static bool HasOccured(this Asset asset, string action) =>
        OccurrenceManager.Instance.HasOccured(asset.GetOccuredHash(action));

    /// <summary>
    /// Returns whether something, such as "Visited", has happened to an asset in this run. The history
    /// record is handed out whenever one exists, also if it was reset or was created only for subscribers.
    /// </summary>
    public static bool TryGetOccurence(this Asset asset, string action, [NotNullWhen(true)] out Occurence? occurence) =>
        OccurrenceManager.Instance.TryGetOccurence(asset.GetOccuredHash(action), out occurence) && occurence.HasOccured;

    /// <summary>Returns the date on which something last happened to an asset, or today if it never has.</summary>
    public static Date GetDateOfOccurence(this Asset asset, string action) =>
        asset.TryGetOccurence(action, out var occurence) ? new(occurence.date) : new(Date.Today);
}
