using System.Diagnostics;
using Benchmarks;
using Game.Tests;

// Prints one line per figure, with its limit.
//
//   dotnet run -c Release --project tests/Benchmarks        all subjects
//   ... -- Startup Saves                                    the named subjects
//
// "dotnet run" compiles each method at its first call. The README says how to measure the game as players get it.
const string InThisProcess = "--here";
const string Openings = "Openings", Unfolding = "Unfolding";
const string BusyDay = "BusyDay", OwnShare = "BusyDay.OwnShare", InSoftware = "BusyDay.InSoftware";

Dictionary<string, Action> subjects = new()
{
    ["Startup"] = StartupBenchmarks.Run,
    ["Content"] = ContentBenchmarks.Run,
    ["Texts"] = TextBenchmarks.Run,
    ["Models"] = ModelBenchmarks.Run,
    ["World"] = WorldBenchmarks.Run,
    ["Queries"] = QueryBenchmarks.Run,
    ["Sound"] = SoundBenchmarks.Run,
    ["UI"] = UIBenchmarks.Run,
    ["Scenes"] = SceneBenchmarks.Run,
    [Openings] = OpeningBenchmarks.Run,
    [Unfolding] = UnfoldingBenchmarks.Run,
    ["Saves"] = SaveBenchmarks.Run,
    ["WholeDay"] = WholeDayBenchmarks.Run,
    [OwnShare] = BusyDayBenchmarks.MeasureOwnShare,
    [InSoftware] = BusyDayBenchmarks.MeasureInSoftware,
    ["Rendering"] = PlaceBenchmarks.MeasureRendering,
    ["Arrival"] = PlaceBenchmarks.MeasureArrival,
    ["Loading"] = PlaceBenchmarks.MeasureLoading,
};

if (args is [InThisProcess, var wanted])
{
    Console.SetOut(TextWriter.Null);            // silences the game's log
    GameHost.RecordInitialState();
    subjects[wanted]();
    return Figure.HasFailed ? 1 : 0;
}
return (args.Length > 0 ? args : [.. subjects.Keys])
    .SelectMany(static subject => subject is BusyDay ? [OwnShare, InSoftware] : new[] { subject })
    .Max(RunInOwnProcess);

// Every subject gets a new process, so that its "cold" figures really include JIT compilation.
static int RunInOwnProcess(string subject)
{
    var start = new ProcessStartInfo(Environment.ProcessPath!, [InThisProcess, subject]);
    if (subject is OwnShare or Openings or Unfolding)
    {
        // A driver that draws nothing. With a thread of its own it would copy every uniform into freshly mapped memory.
        start.Environment["GALLIUM_NOOP"] = "1";
        start.Environment["GALLIUM_THREAD"] = "0";
    }

    using var process = Process.Start(start)!;
    process.WaitForExit();
    return process.ExitCode;
}
