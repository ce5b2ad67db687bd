using Engine;
using Framework;

namespace Game;

/// <summary>
/// The service for achievements. It passes every change on to the back end of the platform, which keeps the counters
/// and reports them.
/// </summary>
public static class AchievementManager
{
    static readonly Dictionary<string, List<Achievement>> progressIDAchievementDict = [];
    static readonly Dictionary<string, AchievementProgress> progressIDProgressDict = [];
    static readonly List<Achievement> loadedAchievements = [];
    static bool _initialized;

    /// <summary>All achievements of the game, in load order.</summary>
    public static IReadOnlyList<Achievement> achievements => loadedAchievements;

    /// <summary>The back end of the platform.</summary>
    [field: CarriedOver("the platform stays the same")]
    public static AchievementManagerImplBase Instance { get; set; } = new GameServiceAchievementHandler();

    /// <summary>Whether the platform has achievements.</summary>
    public static bool Implemented => Instance is not NotImplementedAchievementManagerImpl;

    /// <summary>The start-up step that sets up the back end. Only the first call does anything.</summary>
    public static Task Setup()
    {
        if (_initialized) return Task.CompletedTask;

        _initialized = true;
        return Instance.Setup();
    }

    /// <summary>Unlocks an achievement, whatever its counter says.</summary>
    public static void UnlockAchievement(string identifier) => Instance.UnlockAchievement(identifier);

    /// <summary>Sets a counter, by its <see cref="AchievementProgress.id"/>.</summary>
    public static void SetAchievementProgress(string identifier, int value) =>
        Instance.SetAchievementProgress(identifier, value);

    /// <summary>Adds to a counter, by its <see cref="AchievementProgress.id"/>.</summary>
    public static void AddToAchievementProgress(string identifier, int value) =>
        Instance.AddToAchievementProgress(identifier, value);

    /// <summary>Tells the platform that the player has begun an activity, if it wants to know.</summary>
    public static void StartActivity(string identifier) => (Instance as IActivityHandler)?.StartActivity(identifier);

    /// <summary>Tells the platform that an activity of the player has ended, if it wants to know.</summary>
    public static void EndActivity(string identifier, bool completed) =>
        (Instance as IActivityHandler)?.EndActivity(identifier, completed);

    /// <summary>Finds the game's achievements and counters among its assets.</summary>
    public static void LoadLocalAchievements()
    {
        foreach (var achievement in CMSManager.GetAtomsOfType<Achievement>())
        {
            if (achievement.comparer.compareValue == 0)
                Log.Warning($"[AchievementManager] {achievement} has no goal and stays at 0 percent.");

            string counter = achievement.comparer.ID;
            if (!progressIDAchievementDict.TryGetValue(counter, out var watchers))
                progressIDAchievementDict.Add(counter, watchers = []);

            watchers.Add(achievement);
            loadedAchievements.Add(achievement);
        }

        foreach (var progress in CMSManager.GetAtomsOfType<AchievementProgress>())
            progressIDProgressDict.TryAdd(progress.id, progress);
    }

    /// <summary>
    /// The start-up step that reports the progress of every achievement in the loaded run, which may have been earned
    /// where the platform did not hear of it.
    /// </summary>
    public static void PingAllProgressAchievements()
    {
        Log.Message("[AchievementManager] Pinging all achievements in the progress dictionary.");
        foreach (var achievement in loadedAchievements) Instance.UpdateAchievement(achievement);
    }

    /// <summary>Lists the names of all counters. Returns false if there is none.</summary>
    public static bool TryGetProgressIDsLocal(out List<string> progressIds)
    {
        progressIds = [.. progressIDProgressDict.Keys];
        return progressIds.Count > 0;
    }

    /// <summary>Returns the counter with an id, or null.</summary>
    internal static AchievementProgress? FindProgress(string id) => progressIDProgressDict.GetValueOrDefault(id);

    /// <summary>Returns the achievements that watch a counter, in load order.</summary>
    internal static IReadOnlyList<Achievement> GetWatchers(string progressId) =>
        progressIDAchievementDict.GetValueOrDefault(progressId) ?? [];
}
