/*
 * Makes the entries with which a tester unlocks achievements and changes progress counters by
 * hand. The list entries come from CreateList and pass the chosen id to AchievementManager when
 * their button is pressed. The two sliders come from CreateAmount and only store a number in a
 * static property. The list entry that belongs to a slider reads that property at the press, so
 * the number is set first and the id applied afterwards.
 */
namespace Game;

// The tab "Achievements". Its lists begin with the keys that every platform reserves.
public static partial class DebugUIFunctions
{
    /// <summary>
    /// UnlockAchievement puts these before the ids of the game's own achievements. An id that is in
    /// both appears once, because CreateList drops repeats.
    /// </summary>
    static readonly string[] achievementKeys =
    [
        "BE_THERE_FOR_A_FRIEND", "MASTER_OF_PLANTS", "WORLD_TOUR", "SPELUNKER_SPELOLOGIST", "TRINKETS_TREASURES",
        "FAMILY_FEUD", "ET_TU_BRUTE", "HOT_OFF_THE_PRESS", "GOOD_BOY", "MEOW", "MASCOT_RESCUE", "ABSOLUTE_MENACE",
        "MEGA_FAN", "OVERLY_DANGEROUS", "PAPERBACK_WRITER", "YOGA_ENTHUSIAST", "CHESS_MASTER", "SOMETHING_BEGINS",
        "FULL_MOON", "TIS_THE_SEASON", "SPRING_HATH_COME_AGAIN", "NO_SILENCE_IN_THE_LIBRARY", "SOLD_OUT",
        "SUNK_COST_FALLACY",
    ];

    static readonly string[] progressIDsToAdd =
    [
        "SEAGULL_SALES", "SHEEP_PETS", "RECOMMEND_FAILED_TOTAL", "CRIME_SOLD_TOTAL", "DRAMA_SOLD_TOTAL",
        "FACT_SOLD_TOTAL", "FANTASY_SOLD_TOTAL", "CLASSIC_SOLD_TOTAL", "KIDS_SOLD_TOTAL", "TRAVEL_SOLD_TOTAL",
        "ALL_SOLD_TOTAL", "RECOMMEND_SUCCESS_TOTAL",
    ];

    static readonly string[] progressIDsToSet =
    [
        "RECOMMEND_SUCCESS_TODAY", "MONEY", "BOOKS_STORAGE", "BOOKS_SHELVES", "PLANTS_IN_SHOP", "DAYS_TOTAL",
        "ITEMS_OWNED", "CASES_SOLVED", "STAMPS_COLLECTED", "MEMORIES_COLLECTED", "CHARACTERS_MET", "CRIME_SOLD_TODAY",
        "DRAMA_SOLD_TODAY", "FACT_SOLD_TODAY", "FANTASY_SOLD_TODAY", "CLASSIC_SOLD_TODAY", "KIDS_SOLD_TODAY",
        "TRAVEL_SOLD_TODAY", "ALL_SOLD_TODAY",
    ];

    /// <summary>The amount that "Add Progress" adds to a counter.</summary>
    static int AddAchievementAmount { get; set; } = 1;

    /// <summary>The value that "Set Progress" gives to a counter.</summary>
    static int SetSetAchievementAmount { get; set; } = 1;

    [DebugUI("Achievements", 0)]
    public static DebugUIEntry UnlockAchievement() => CreateList(
        "Unlock Achievement",
        achievementKeys.Concat(AchievementManager.achievements.Select(static achievement => achievement.id)),
        AchievementManager.UnlockAchievement);

    [DebugUI("Achievements", 1)]
    public static DebugUIEntry PingAllProgressAchievements() => new DebugUIButton
    {
        Label = "Ping All Progress Achievements",
        OnApply = static _ => AchievementManager.PingAllProgressAchievements(),
    };

    [DebugUI("Achievements", 1)]
    public static DebugUIEntry SetAddingAmount() =>
        CreateAmount("Set Adding Amount", static amount => AddAchievementAmount = amount);

    [DebugUI("Achievements", 2)]
    public static DebugUIEntry AddProgress()
    {
        // The static amount outlives the menu. Without this line, a new menu would go on adding
        // the number chosen in the last one until its own slider is moved.
        AddAchievementAmount = 1;
        // The lambda reads the amount at the press, not now: with the slider at 5, a press adds 5
        // to the chosen counter.
        return CreateList(
            "Add Progress",
            progressIDsToAdd.Concat(GetCounters()),
            static id => AchievementManager.AddToAchievementProgress(id, AddAchievementAmount));
    }

    [DebugUI("Achievements", 3)]
    public static DebugUIEntry SetSettingAmount() =>
        CreateAmount("Set Setting Amount", static amount => SetSetAchievementAmount = amount);

    [DebugUI("Achievements", 4)]
    public static DebugUIEntry SetProgress()
    {
        SetSetAchievementAmount = 1;
        return CreateList(
            "Set Progress",
            progressIDsToSet.Concat(GetCounters()),
            static id => AchievementManager.SetAchievementProgress(id, SetSetAchievementAmount));
    }

    /// <summary>Returns the ids of the counters that the game's own achievements watch.</summary>
    static List<string> GetCounters()
    {
        AchievementManager.TryGetProgressIDsLocal(out var ids);
        return ids;
    }

    static DebugUICollection<string> CreateList(string label, IEnumerable<string> ids, Action<string> apply)
    {
        var entry = new DebugUICollection<string> { Label = label, OnApplyWithValue = apply };
        // The ids are copied here, so counters that appear later are missing until the menu is
        // made again. Each id serves as its own display name.
        entry.SetList([.. ids.Distinct()], static id => id);
        return entry;
    }

    /// <summary>
    /// Each move is applied at once. The value is first clamped to 1 to 100 and then rounded, since
    /// code may set fractions: 250 arrives as 100, and 7.6 as 8.
    /// </summary>
    static DebugUIEntryFloat CreateAmount(string label, Action<int> apply) => new()
    {
        Label = label, min = 1, max = 100, autoApply = true,
        OnApplyWithValue = value => apply((int)MathF.Round(value)),
    };
}
