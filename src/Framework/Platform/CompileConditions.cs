namespace Framework;

/// <summary>
/// Base class of the conditions that hold when the game was built with an option. Their answer never changes while the
/// game runs.
/// </summary>
public abstract class CompileCondition(BuildOptions option) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => EvaluateCompile();

    /// <summary>Returns whether the game was built with the option.</summary>
    protected virtual bool EvaluateCompile() => option.IsActive();
}

// Variants.
public sealed class DemoCompileCondition() : CompileCondition(BuildOptions.Demo);
public sealed class ExpoCompileCondition() : CompileCondition(BuildOptions.Expo);
public sealed class PlaytestCompileCondition() : CompileCondition(BuildOptions.Playtest);
public sealed class FirstSeasonCompileCondition() : CompileCondition(BuildOptions.FirstSeason);
public sealed class RecordingCompileCondition() : CompileCondition(BuildOptions.Recording);
public sealed class DesktopStoreCompileCondition() : CompileCondition(BuildOptions.DesktopStore);

// Tools for players, testers and developers.
public sealed class EnableDebugUICondition() : CompileCondition(BuildOptions.EnableDebugUI);
public sealed class AllowPlayerBugReport() : CompileCondition(BuildOptions.AllowPlayerBugReport);
public sealed class DebugCompileCondition() : CompileCondition(BuildOptions.Debug);
public sealed class DebugPerformanceCompileCondition() : CompileCondition(BuildOptions.DebugPerformance);
public sealed class InitializationTimeoutBugReportCompileCondition()
    : CompileCondition(BuildOptions.InitializationTimeoutBugReport);
public sealed class EditorCompileCondition() : CompileCondition(BuildOptions.Editor);

// Systems and devices.
public sealed class WindowsCompileCondition() : CompileCondition(BuildOptions.Windows);
public sealed class OSXCompileCondition() : CompileCondition(BuildOptions.OSX);
public sealed class MobileCompileCondition() : CompileCondition(BuildOptions.Mobile);
public sealed class AndroidCompileCondition() : CompileCondition(BuildOptions.Android);
public sealed class IOSCompileCondition() : CompileCondition(BuildOptions.IOS);
public sealed class HandheldPcCondition() : CompileCondition(BuildOptions.HandheldPc);
public sealed class ConsoleCompile() : CompileCondition(BuildOptions.Console);
public sealed class SwitchCompileCondition() : CompileCondition(BuildOptions.Switch);
public sealed class Switch2CompileCondition() : CompileCondition(BuildOptions.Switch2);
public sealed class SwitchRecordingCompileCondition() : CompileCondition(BuildOptions.SwitchRecording);
public sealed class PS5CompileCondition() : CompileCondition(BuildOptions.PS5);
public sealed class XboxCompileCondition() : CompileCondition(BuildOptions.Xbox);
public sealed class IsXboxSeriesS() : CompileCondition(BuildOptions.XboxSeriesS);
