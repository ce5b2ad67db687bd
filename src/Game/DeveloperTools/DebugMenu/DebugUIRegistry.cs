namespace Game;

/// <summary>Where the entries of one registration stand in the debug menu.</summary>
/// <param name="Path">The name of the tab.</param>
/// <param name="Order">The place within the tab, smallest first.</param>
/// <param name="TabOrder">Moves the whole tab forward if it is negative.</param>
public readonly record struct DebugUIPlacement(string Path, int Order, int TabOrder = 0);

/// <summary>A function that makes entries of the debug menu, and where they stand in it.</summary>
public sealed record DebugUIRegistration(DebugUIPlacement Placement, Func<Task<IReadOnlyList<DebugUIEntry>>> Create)
{
    public DebugUIRegistration(DebugUIPlacement placement, Func<DebugUIEntry> create)
        : this(placement, () => Task.FromResult<IReadOnlyList<DebugUIEntry>>([create()])) { }

    public DebugUIRegistration(DebugUIPlacement placement, Func<Task<DebugUIEntry>> create)
        : this(placement, async () => [await create()]) { }
}

/// <summary>The table of everything in the debug menu. Entries of equal order keep the order of the table.</summary>
public static class DebugUIRegistry
{
    const string General = "General", Achievements = "Achievements", Gameplay = "Gameplay";
    const string Info = "Info", Loca = "Loca";

    public static IReadOnlyList<DebugUIRegistration> All { get; } =
    [
        new(new(General, -1, TabOrder: -12), DebugUIFunctions.TemplateSaves),
        new(new(General, -1, TabOrder: -12), DebugUIFunctions.Logs),
        new(new(General, 1), DebugUIFunctions.ShowFPS),
        new(new(General, 12), DebugUIFunctions.NullRefTest),
        new(new(General, 13), DebugUIFunctions.ArrayOutOfBoundsTest),
        new(new(General, 17), DebugUIFunctions.DeactivateDebugUI),
        new(new(General, 100), GameTimeManager.CreateGameTimeEntry),

        new(new(Achievements, 0), DebugUIFunctions.UnlockAchievement),
        new(new(Achievements, 1), DebugUIFunctions.PingAllProgressAchievements),
        new(new(Achievements, 1), DebugUIFunctions.SetAddingAmount),
        new(new(Achievements, 2), DebugUIFunctions.AddProgress),
        new(new(Achievements, 3), DebugUIFunctions.SetSettingAmount),
        new(new(Achievements, 4), DebugUIFunctions.SetProgress),

        new(new(Gameplay, 0), DebugUIFunctions.AddMoney),
        new(new(Gameplay, 1), DebugUIFunctions.AddBooks),
        new(new(Gameplay, 1), DebugUIFunctions.OnlyPublicDomainBooks),
        new(new(Gameplay, 5), DebugUIFunctions.AddAllItems),
        new(new(Gameplay, 5), DebugUIFunctions.AddDay),
        new(new(Gameplay, 6), DebugUIFunctions.FinishDay),
        new(new(Gameplay, 10), DebugUIFunctions.ToggleLocationUI),
        new(new(Gameplay, 12), DebugUIFunctions.SpawnVisitor),

        new(new(Info, -2), DebugUIFunctions.VersionNumber),
        new(new(Info, 11), DebugUIFunctions.ScriptingDefines),

        new(new(Loca, 3), DebugUIFunctions.EnableLocaQAMode),
        new(new(Loca, 3), DebugUIFunctions.UpdateLoca),
    ];
}
