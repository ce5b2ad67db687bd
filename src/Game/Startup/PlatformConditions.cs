using Engine;

namespace Game;

/// <summary>
/// A condition that holds when the game was built with a given flag, as in
/// <c>dotnet publish -p:BuildFlags="Demo Expo"</c>. The project file sets the default flags, which are fewer for a
/// published game; <c>Windows</c> and <c>OSX</c> follow the operating system at run time.
/// </summary>
public sealed class BuildFlag : Condition
{
    static readonly BuildOptions activeFlags =
        GameConfig.Instance.scriptingDefines.Select(Enum.Parse<BuildOptions>).Aggregate(
            GetOperatingSystemFlag(), static (all, flag) => all | flag);

    public required BuildOptions flag;

    protected override IEnumerable<IUpdatable> Sources => [];

    /// <summary>Returns whether the game was built with at least one of the given flags.</summary>
    public static bool IsActive(BuildOptions flags) => (activeFlags & flags) != 0;

    protected override bool EvaluateNonNegated(Date date) => IsActive(flag);

    static BuildOptions GetOperatingSystemFlag()
    {
        if (OperatingSystem.IsWindows()) return BuildOptions.Windows;
        return OperatingSystem.IsMacOS() ? BuildOptions.OSX : BuildOptions.None;
    }

    /// <summary>The variants, features and operating systems that a build of the game can be made for.</summary>
    [Flags]
    public enum BuildOptions
    {
        None = 0,
        Demo = 1,
        Expo = 2,
        Playtest = 4,
        FirstSeason = 8,
        Recording = 16,
        DesktopStore = 32,
        EnableDebugUI = 64,
        AllowPlayerBugReport = 128,
        Debug = 256,
        Windows = 512,
        OSX = 1024,
    }
}

/// <summary>A condition that holds when the graphics driver supports compute shaders.</summary>
public sealed class SupportsComputeShaders : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.HasCompute;
}

/// <summary>A condition that holds when the game runs in real time, and not frame by frame for a test.</summary>
public sealed class RunsInRealTime : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => GameLoop.IsRunning;
}

/// <summary>
/// A condition that holds when the graphics driver can draw the soft shadows of proxy shapes. Elsewhere, blob shadows
/// take their place.
/// </summary>
public sealed class SupportsProxyShadows : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => ProxyShadows.IsSupportedBySystem;
}

/// <summary>A condition that holds when the game is drawn by a software renderer instead of a graphics card.</summary>
public sealed class IsLowEndGPU : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.IsSoftware;
}
