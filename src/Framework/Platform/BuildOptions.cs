namespace Framework;

/// <summary>
/// The variants, tools, operating systems and devices that a build of the game can be made for, as in
/// <c>dotnet publish -p:BuildFlags="Demo Expo"</c>. The project file sets the default options, which are fewer for a
/// published game; those of operating systems follow the system at run time.
/// </summary>
[Flags]
public enum BuildOptions
{
    None = 0,

    // Variants.
    Demo = 1 << 0,
    Expo = 1 << 1,
    Playtest = 1 << 2,
    FirstSeason = 1 << 3,
    Recording = 1 << 4,
    DesktopStore = 1 << 5,

    // Tools for players, testers and developers.
    EnableDebugUI = 1 << 6,
    AllowPlayerBugReport = 1 << 7,
    Debug = 1 << 8,
    DebugPerformance = 1 << 9,
    InitializationTimeoutBugReport = 1 << 10,
    Editor = 1 << 11,

    // Systems and devices.
    Windows = 1 << 12,
    OSX = 1 << 13,
    Mobile = 1 << 14,
    Android = 1 << 15,
    IOS = 1 << 16,
    HandheldPc = 1 << 17,
    Console = 1 << 18,
    Switch = 1 << 19,
    Switch2 = 1 << 20,
    SwitchRecording = 1 << 21,
    PS5 = 1 << 22,
    Xbox = 1 << 23,
    XboxSeriesS = 1 << 24,
}

/// <summary>Tells what the running game was built for.</summary>
public static class BuildOptionsExtensions
{
    static readonly BuildOptions activeOptions =
        GameConfig.Instance.scriptingDefines.Select(Enum.Parse<BuildOptions>).Aggregate(
            GetOperatingSystem(), static (all, option) => all | option);

    /// <summary>Returns whether the running game was built with at least one of some options.</summary>
    public static bool IsActive(this BuildOptions options) => (activeOptions & options) != 0;

    static BuildOptions GetOperatingSystem()
    {
        if (OperatingSystem.IsWindows()) return BuildOptions.Windows;
        if (OperatingSystem.IsAndroid()) return BuildOptions.Android | BuildOptions.Mobile;
        if (OperatingSystem.IsIOS()) return BuildOptions.IOS | BuildOptions.Mobile;
        return OperatingSystem.IsMacOS() ? BuildOptions.OSX : BuildOptions.None;
    }
}
