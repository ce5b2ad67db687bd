namespace Framework;

/// <summary>Whether the player's other machines will find the runs of this one.</summary>
public enum SharingState
{
    /// <summary>The player shares no runs.</summary>
    Off,

    /// <summary>The cloud holds every run as this machine does.</summary>
    Shared,

    /// <summary>A run is still to be uploaded, or the next start has to ask about it.</summary>
    Waiting,

    /// <summary>The cloud cannot be reached, or refuses what is sent to it.</summary>
    OutOfReach,
}
