using System.Reflection;
using Engine;

namespace Game;

/// <summary>
/// Is this what the game was built for? <c>dotnet publish -p:BuildFlags="Demo Expo"</c> makes such a build; the project file
/// says what an ordinary one is. <c>Windows</c> and <c>OSX</c> hold where the game runs on them.
/// </summary>
public sealed class BuildFlag : Condition
{
    [Flags]
    public enum BuildOptions
    {
        None = 0, Demo = 1, Expo = 2, Playtest = 4, FirstSeason = 8, Recording = 16, DesktopStore = 32,
        EnableDebugUI = 64, AllowPlayerBugReport = 128, Debug = 256, Windows = 512, OSX = 1024,
    }

    static readonly BuildOptions flags = (OperatingSystem.IsWindows() ? BuildOptions.Windows : OperatingSystem.IsMacOS() ? BuildOptions.OSX : BuildOptions.None) | Enum.Parse<BuildOptions>(
        typeof(BuildFlag).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(static entry => entry.Key == nameof(BuildFlag)).Value!.Replace(' ', ','));

    public required BuildOptions flag;

    protected override bool EvaluateNonNegated(Date date) => (flags & flag) != 0;
}

/// <summary>Can the graphics card do more than draw?</summary>
public sealed class SupportsComputeShaders : Condition
{
    protected override bool EvaluateNonNegated(Date date) => Gpu.HasCompute;
}

/// <summary>Is there no graphics card worth the name, so that the processor has to draw?</summary>
public sealed class IsLowEndGPU : Condition
{
    protected override bool EvaluateNonNegated(Date date) => Gpu.IsSoftware;
}
