namespace Framework;

/// <summary>
/// A platform's account service, which signs the player in, knows their name and keeps their achievements.
/// </summary>
public interface IGameService
{
    bool IsSignedIn { get; }
    string PlayerId { get; }

    /// <summary>The name by which the service knows the player, or "" if it has none.</summary>
    string PlayerName { get; }

    /// <summary>The cloud that shares the player's saves between their machines, or null if there is none.</summary>
    ICloudSaves? Cloud { get; }

    /// <summary>Signs the player in without showing anything, and returns whether that succeeded.</summary>
    Task<bool> SignInSilently();

    /// <summary>Signs the player in, with a prompt if necessary, and returns whether that succeeded.</summary>
    Task<bool> SignInInteractive();

    /// <summary>Reports the progress of an achievement, in percent, and returns whether that arrived.</summary>
    Task<bool> ReportProgress(string id, double percent);

    /// <summary>Unlocks an achievement, and returns whether that succeeded.</summary>
    Task<bool> Unlock(string id);

    /// <summary>Opens the overview of the player's achievements.</summary>
    void ShowAchievements();
}
