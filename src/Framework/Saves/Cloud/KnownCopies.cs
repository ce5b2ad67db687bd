using Engine;

namespace Framework;

/// <summary>
/// What this machine knows of a run's copy in the cloud, by the hashes of <see cref="SavedRun.Hash"/>. A copy that it
/// knows is an earlier save of the run on this machine, and may be replaced without a question.
/// </summary>
sealed class KnownCopy
{
    /// <summary>The copy that the cloud was last seen to hold, or 0 if it held none.</summary>
    public ulong held;

    /// <summary>The copy that was last uploaded, or 0. It may have arrived or not.</summary>
    public ulong sent;

    /// <summary>Returns whether the cloud holds a run that another machine has written.</summary>
    public bool IsForeign(CloudCopy copy) => copy.Run is { Hash: var hash } && hash != held && hash != sent;

    /// <summary>
    /// Returns whether the run on this machine may take the place of the cloud's copy. It may not if another machine
    /// has written or deleted that, or a later version of the game has written it.
    /// </summary>
    public bool IsReplaceable(CloudCopy copy) =>
        !IsForeign(copy) && !(copy.IsMissing && held != 0) && copy.Run is not { Header.IsFromLaterVersion: true };
}

/// <summary>The copies in the cloud that this machine knows, by the names of their save files.</summary>
sealed class KnownCopies
{
    public Dictionary<string, KnownCopy> copies = [];

    /// <summary>Returns what is known of a run's copy.</summary>
    public KnownCopy this[string fileName] => copies.GetValueOrDefault(fileName) ?? new();

    public void Set(string fileName, ulong held, ulong sent = 0) =>
        copies[fileName] = new() { held = held, sent = sent };

    /// <summary>Parses the list, and returns null if the text is none.</summary>
    public static KnownCopies? Parse(string text) =>
        SaveJson.TryRead<KnownCopies>(text, out var known) && known.copies is not null ? known : null;
}
