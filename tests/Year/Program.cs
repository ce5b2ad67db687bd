using System.Globalization;
using System.Text.Json;
using Framework;
using Game.Tests;
using Year;

// Plays a year of the real game without a window, as an attentive and as a careless player, and prints what it has
// brought beside what it was designed to bring: "dotnet run -c Release --project tests/Year".
// After "--", the number of years that each of them plays may follow, and the number of days of each.
// Exits with 1 if a day did not end, an error was logged, or somebody has not seen the ending. With 5 years or more,
// the medians must lie within their designed ranges too. Luck weighs more in a first week than in a year, so then there
// are four times as many of them.
//
// "-- Leaving" instead plays the year twice, and in one of them ends the game and starts it again wherever it saves. It
// exits with 1 if that has changed anything. A number of days and a seed may follow.
//
// "-- Sitting" instead plays 100 days, or another number, without ever leaving the game, and with all that its window
// needs. Every ten days it prints the memory in use. It exits with 1 if that has grown by more than a tenth.
if (args is ["player", var player, var seed, var length])
{
    var output = Console.Out;
    output.Write(JsonSerializer.Serialize(new YearRun(player, Parse(seed)).Play(Parse(length))));
    return 0;
}

if (args is ["stay" or "leave", _, _, _])
{
    using var run = new LeavingRun(args[1], Parse(args[2]), isLeaving: args[0] == "leave");
    run.Play(Parse(args[3]));
    return 0;
}

if (args is ["Leaving", ..])
{
    int leavingDays = args.Length > 1 ? Parse(args[1]) : Date.DAYS_PER_YEAR;
    int leavingSeed = args.Length > 2 ? Parse(args[2]) : 1;
    bool[] results = [.. new[] { YearRun.Attentive, YearRun.Careless }.AsParallel().Select(Try)];
    return results.All(static hasChangedNothing => hasChangedNothing) ? 0 : 1;

    bool Try(string model)
    {
        using var trial = new LeavingTrial(model, leavingSeed, leavingDays);
        return trial.Run();
    }
}

if (args is ["sit", var sitting]) return SittingRun.Play(Parse(sitting)) ? 0 : 1;
if (args is ["Sitting", ..]) return SittingRun.Start(args.Length > 1 ? Parse(args[1]) : 100);

int years = args.Length > 0 ? Parse(args[0]) : 1;
int days = args.Length > 1 ? Parse(args[1]) : Date.DAYS_PER_YEAR;
bool isCompared = years >= 5;
var reports = new[] { YearRun.Attentive, YearRun.Careless }
    .ToDictionary(static name => name, static name => new YearReport(name, Console.Out));

var runs =
    from number in Enumerable.Range(1, isCompared ? 4 * years : years)
    from name in reports.Keys
    select (string[])["player", name, $"{number}", $"{(number <= years ? days : YearTargets.Days[0])}"];
WorkerProcesses.Run(runs, (arguments, output, hasCrashed) =>
{
    var result = hasCrashed
        ? new() { Faults = ["the process has crashed"] }
        : JsonSerializer.Deserialize<YearResult>(output)!;
    reports[arguments[1]].Add(Parse(arguments[2]), result);
});

foreach (var report in reports.Values) report.Print();
return reports.Values.All(report => report.IsFaultless && (!isCompared || report.IsAsDesigned)) ? 0 : 1;

static int Parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);
