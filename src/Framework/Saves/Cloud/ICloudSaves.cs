namespace Framework;

/// <summary>How a call to the cloud ended.</summary>
public enum CloudStatus
{
    Success,

    /// <summary>The cloud cannot be reached.</summary>
    Offline,

    /// <summary>The cloud did not answer in time. The call may still take effect later.</summary>
    TimedOut,

    /// <summary>The cloud can be reached, but refuses the slot or cannot read or write it.</summary>
    Refused,

    /// <summary>The slot holds something that no game has written there.</summary>
    Damaged,
}

/// <summary>
/// A platform's cloud storage for saves, shared by all machines of a player: named slots that hold a text each. Calls
/// can be made from any thread, never block, and report failures in their result.
/// </summary>
public interface ICloudSaves
{
    /// <summary>Reads a slot. One that does not exist is empty. An outdated copy is never returned.</summary>
    Task<(CloudStatus Status, string Text)> Read(string slot);

    /// <summary>Replaces the text of a slot, which is created if necessary.</summary>
    /// <param name="description">Says what is stored, for the platform's own list of slots.</param>
    Task<CloudStatus> Commit(string slot, string description, string text);

    /// <summary>Deletes a slot. One that does not exist is no failure.</summary>
    Task<CloudStatus> Delete(string slot);
}
