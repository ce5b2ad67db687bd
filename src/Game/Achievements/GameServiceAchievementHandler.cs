using Engine;
using Framework;

namespace Game;

/// <summary>
/// The back end for achievements that reports to the <see cref="IGameService"/> of the player's account. It keeps the
/// counters in the run, and leaves it to the service what is earned with a percentage.
/// </summary>
public sealed class GameServiceAchievementHandler : AchievementManagerImplBase
{
    const string Prefix = "[GameServiceAchievementHandler]";

    /// <summary>The latest report of each achievement since the game has started. Only changes are logged.</summary>
    readonly Dictionary<string, int> reportedPercentages = [];

    public override Task Setup()
    {
        reportedPercentages.Clear();
        AchievementManager.LoadLocalAchievements();
        Log.Message($"{Prefix} Initialized.");
        return Task.CompletedTask;
    }

    public override void AddToAchievementProgress(string id, int amount)
    {
        if (AchievementManager.FindProgress(id)?.TryAddToValue(amount) == true) PingListener(id);
    }

    public override void SetAchievementProgress(string id, int amount)
    {
        if (AchievementManager.FindProgress(id)?.TrySetValue(amount) == true) PingListener(id);
    }

    public override void UpdateAchievement(Achievement achievement) =>
        UpdateAchievementProgress(achievement.id, achievement.GetPercentage());

    /// <summary>Unlocks an achievement. Does nothing while the player is not signed in.</summary>
    public override async void UnlockAchievement(string id)
    {
        if (!GameAccount.Service.IsSignedIn || !TryGetIdentifier(id, out string identifier)) return;

        string subject = Describe(id, identifier);
        if (await GameAccount.Service.Unlock(identifier)) Log.Message($"{Prefix} Achievement unlocked | {subject}");
        else Log.Error($"{Prefix} Failed to unlock achievement | {subject}");
    }

    /// <summary>Reports all achievements that watch a counter.</summary>
    void PingListener(string progressID)
    {
        foreach (var achievement in AchievementManager.GetWatchers(progressID)) UpdateAchievement(achievement);
    }

    async void UpdateAchievementProgress(string id, int percentage)
    {
        if (!TryGetIdentifier(id, out string identifier)) return;

        if (!await GameAccount.Service.ReportProgress(identifier, percentage))
        {
            Log.Error($"{Prefix} Failed to report achievement progress | {Describe(id, identifier)}");
            return;
        }

        int progress = Math.Clamp(percentage, 0, 100);
        bool hasChanged = reportedPercentages.TryGetValue(id, out int previous) && previous != progress;
        reportedPercentages[id] = progress;
        if (!hasChanged) return;

        Log.Message($"{Prefix} Achievement progress reported | {Describe(id, identifier)} | {progress}%");
    }

    static string Describe(string id, string identifier) => $"id: {id} | PlatformID: {identifier}";

    /// <summary>Finds the name that the service has for an achievement. Warns if it has none.</summary>
    static bool TryGetIdentifier(string id, out string identifier)
    {
        identifier = AchievementIdentifiers.GetAchievementId(id) ?? "";
        if (identifier != "") return true;

        Log.Warning($"{Prefix} Achievement not mapped: {id}");
        return false;
    }
}
