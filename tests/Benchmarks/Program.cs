using System.Diagnostics;
using Benchmarks;
using Engine;
using Game;

// One line a figure, with its limit: "dotnet run -c Release --project tests/Benchmarks". With "-- Starts" only that subject.
const string Here = "--here";
Dictionary<string, Action> subjects = new()
{
    [nameof(Starts)] = Starts.Run, [nameof(Content)] = Content.Run, [nameof(Texts)] = Texts.Run, [nameof(Models)] = Models.Run,
    [nameof(Worlds)] = Worlds.Run, [nameof(Spaces)] = Spaces.Run, [nameof(Hearing)] = Hearing.Run, [nameof(Interfaces)] = Interfaces.Run,
    [nameof(Scenes)] = Scenes.Run, [nameof(Savings)] = Savings.Run,
    [nameof(Places.Paint)] = Places.Paint, [nameof(Places.Order)] = Places.Order, [nameof(Places.Arrive)] = Places.Arrive,
};
if (args is [Here, var wanted])
{
    Console.SetOut(TextWriter.Null);            // what the game logs
    StaticState.RecordInitialValues(typeof(World).Assembly);
    StaticState.RecordInitialValues(typeof(GameSave).Assembly);
    subjects[wanted]();
    return Figure.HasFailed ? 1 : 0;
}
return (args.Length > 0 ? args : [.. subjects.Keys]).Max(static subject =>      // each in a program of its own, or nothing would be cold but the first
{
    var start = new ProcessStartInfo(Environment.ProcessPath!, [Here, subject]);
    if (subject == nameof(Places.Order)) start.Environment["GALLIUM_NOOP"] = "1";
    using var program = Process.Start(start)!;
    program.WaitForExit();
    return program.ExitCode;
});
