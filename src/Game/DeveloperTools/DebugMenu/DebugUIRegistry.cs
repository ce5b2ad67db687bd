/*
 * Turns a fixed table of functions into registrations that pair each function with the placement
 * read from its attribute. Building the table calls none of the functions; a caller makes the
 * entries later by awaiting Create. Functions that return one entry, at once or as a task, are
 * wrapped so that Create gives a list in each case.
 */
using System.Reflection;

namespace Game;

/// <summary>A function that makes entries of the debug menu, and where they stand in it.</summary>
public sealed record DebugUIRegistration(DebugUIAttribute Placement, Func<Task<IReadOnlyList<DebugUIEntry>>> Create)
{
    /// <summary>
    /// Runs the function within the call of Create, so an exception from it is thrown there and not
    /// stored in the task.
    /// </summary>
    public DebugUIRegistration(DebugUIAttribute placement, Func<DebugUIEntry> create)
        : this(placement, () => Task.FromResult<IReadOnlyList<DebugUIEntry>>([create()])) { }

    /// <summary>
    /// Here an exception from the function ends up in the task and surfaces when that is awaited.
    /// </summary>
    public DebugUIRegistration(DebugUIAttribute placement, Func<Task<DebugUIEntry>> create)
        : this(placement, async () => [await create()]) { }
}

/// <summary>The table of everything in the debug menu. Entries of equal order keep the order of the table.</summary>
public static class DebugUIRegistry
{
    /// <summary>
    /// Built once, when the class is initialised, so one function without the attribute makes the
    /// whole table unavailable with a TypeInitializationException.
    /// </summary>
    public static IReadOnlyList<DebugUIRegistration> All { get; } = Register(
        DebugUIFunctions.TemplateSaves,
        DebugUIFunctions.Logs,
        DebugUIFunctions.ShowFPS,
        DebugUIFunctions.NullRefTest,
        DebugUIFunctions.ArrayOutOfBoundsTest,
        DebugUIFunctions.DeactivateDebugUI,
        DebugUIFunctions.CreateGameTimeEntry,

        DebugUIFunctions.UnlockAchievement,
        DebugUIFunctions.PingAllProgressAchievements,
        DebugUIFunctions.SetAddingAmount,
        DebugUIFunctions.AddProgress,
        DebugUIFunctions.SetSettingAmount,
        DebugUIFunctions.SetProgress,

        DebugUIFunctions.AddMoney,
        DebugUIFunctions.AddBooks,
        DebugUIFunctions.OnlyPublicDomainBooks,
        DebugUIFunctions.AddAllItems,
        DebugUIFunctions.AddDay,
        DebugUIFunctions.FinishDay,
        DebugUIFunctions.ToggleLocationUI,
        DebugUIFunctions.SpawnVisitor,
        DebugUIFunctions.SetWeather,
        DebugUIFunctions.LogWeather,
        DebugUIFunctions.LogWeatherOfTheYear,
        DebugUIFunctions.LogSaleChance,

        DebugUIFunctions.VersionNumber,
        DebugUIFunctions.ScriptingDefines,

        DebugUIFunctions.EnableLocaQAMode,
        DebugUIFunctions.UpdateLoca,

        DebugUIFunctions.OpenOffscreenRenderer,
        DebugUIFunctions.FillShelves,
        DebugUIFunctions.EmptyShelves,
        DebugUIFunctions.WriteTestFile,
        DebugUIFunctions.ReadTestFile,
        DebugUIFunctions.LogSavedForms,
        DebugUIFunctions.TestTextLayout);

    /// <summary>
    /// The attribute is looked up on the delegate's own method, so pass the attributed method
    /// itself: a plain lambda around it would throw.
    /// </summary>
    static DebugUIRegistration[] Register(params Func<DebugUIEntry>[] functions) =>
        Array.ConvertAll(functions, static create => new DebugUIRegistration(GetPlacement(create.Method), create));

    static DebugUIAttribute GetPlacement(MethodInfo function) =>
        function.GetCustomAttribute<DebugUIAttribute>()
        ?? throw new InvalidOperationException($"{function.Name} needs a [DebugUI(\"Tab\", order)].");
}
