using Engine;

namespace Game;

/// <summary>
/// A condition that holds when the game was built with a given flag, as in
/// <c>dotnet publish -p:BuildFlags="Demo Expo"</c>. The project file sets the default flags, which are fewer for a
/// published game; those of operating systems follow the system at run time.
/// </summary>
public sealed class BuildFlag : Condition
{
    static readonly BuildOptions activeFlags =
        GameConfig.Instance.scriptingDefines.Select(Enum.Parse<BuildOptions>).Aggregate(
            GetOperatingSystemFlags(), static (all, flag) => all | flag);

    public required BuildOptions flag;

    protected override IEnumerable<IUpdatable> Sources => [];

    /// <summary>Returns whether the game was built with at least one of the given flags.</summary>
    public static bool IsActive(BuildOptions flags) => (activeFlags & flags) != 0;

    protected override bool EvaluateNonNegated(Date date) => IsActive(flag);

    static BuildOptions GetOperatingSystemFlags()
    {
        if (OperatingSystem.IsWindows()) return BuildOptions.Windows;
        if (OperatingSystem.IsAndroid()) return BuildOptions.Android | BuildOptions.Mobile;
        if (OperatingSystem.IsIOS()) return BuildOptions.IOS | BuildOptions.Mobile;
        return OperatingSystem.IsMacOS() ? BuildOptions.OSX : BuildOptions.None;
    }

    /// <summary>The variants, tools, operating systems and devices that a build of the game can be made for.</summary>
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
}

/// <summary>
/// A condition that holds while the game runs on a PS5 and something of the system lies in front of it, such as the
/// system's menu.
/// </summary>
public sealed class ApplicationOutOfFocusConditionPS5 : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => Window.OnFocusChanged += changed.IgnoreArgument,
            static changed => Window.OnFocusChanged -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        BuildFlag.IsActive(BuildFlag.BuildOptions.PS5) && !Window.HasFocus;
}

/// <summary>A condition that holds when the graphics driver supports compute shaders.</summary>
public sealed class SupportsComputeShaders : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.HasCompute;
}

/// <summary>
/// A condition that holds when the graphics driver compiles a fragment shader of the folder <c>content/shaders</c>.
/// </summary>
public sealed class SupportsShader : Condition, IValidatable
{
    public required string shader;

    bool? isSupported;

    protected override IEnumerable<IUpdatable> Sources => [];

    string FileName => $"content/shaders/{shader}.frag";

    protected override bool EvaluateNonNegated(Date date) => isSupported ??= new Material(FileName).IsSupported();

    void IValidatable.Validate()
    {
        if (!File.Exists(Path.Combine(AppContext.BaseDirectory, FileName)))
            throw new ContentError($"there is no file {FileName}", $".{nameof(shader)}");
    }
}

/// <summary>A condition that holds when the graphics driver can draw with several samples a pixel (MSAA).</summary>
public sealed class SupportsMSAARenderTextures : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.MaxSamples > 1;
}

/// <summary>A condition that holds when the game is drawn with a given graphics API.</summary>
public sealed class IsGraphicsDeviceType : Condition
{
    public GraphicsApi expectedGraphicDeviceType = GraphicsApi.Metal;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.Api == expectedGraphicDeviceType;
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

    protected override bool EvaluateNonNegated(Date date) => ProxyShadowRendererFeature.ProxyShadowsSupportedBySystem;
}

/// <summary>A condition that holds when the game is drawn by a software renderer instead of a graphics card.</summary>
public sealed class IsLowEndGPU : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.IsSoftware;
}
