using System.Globalization;
using Crash;
using Game.Tests;

// Kills the game 500 times in the middle of a save, and 500 times while it buys from the newspaper and changes the day.
// Checks that the next start finds the run as it was before or after the save, early runs as well as late ones.
// Then kills it 200 times while it uploads a save to the cloud, and quits it 40 times while the cloud is slow. Checks
// that the next start makes both copies the same, and that a machine that joins finds the run:
// "dotnet run -c Release --project tests/Crash". After "--", the word "Cloud" leaves out all but the cloud, and another
// number than 500 makes all others smaller or larger as well.
if (args is [var command, var folder, var slotNumber])
{
    GameHost.RecordInitialState();

    int slot = int.Parse(slotNumber, CultureInfo.InvariantCulture);
    if (command == TradingProcess.Command) TradingProcess.Run(folder, slot);
    else if (command == SavingProcess.Command) SavingProcess.Run(folder, slot);
    else SharingProcess.Run(command, folder);
    return 0;
}

const int MinQuits = 8;         // with a slow cloud, however few the kills

bool isOnlyCloud = args.Contains("Cloud");
int kills = args.Except(["Cloud"]).Select(static number => int.Parse(number, CultureInfo.InvariantCulture))
    .FirstOrDefault(500);
bool[] results =
[
    isOnlyCloud || Kill(SavingProcess.Command, "in the middle of a save"),
    isOnlyCloud || Kill(TradingProcess.Command, "while buying or changing the day"),
    Share(SharingProcess.Command, kills * 2 / 5, "Killed {0} times during an upload"),
    Share(SharingProcess.SlowCommand, Math.Max(kills * 2 / 25, MinQuits), "Quit {0} times with a slow cloud"),
];
return results.All(static isSafe => isSafe) ? 0 : 1;

// Returns whether no run was lost.
bool Kill(string command, string moment)
{
    int lanes = Math.Max(1, Environment.ProcessorCount / 2);
    var testers = Enumerable.Range(0, lanes)
        .Select(lane => new CrashTester(command, (kills + lane) / lanes))
        .ToArray();
    Parallel.ForEach(testers, new() { MaxDegreeOfParallelism = lanes }, static tester => tester.Run());

    int before = testers.Sum(static tester => tester.RunsBeforeSave);
    int after = testers.Sum(static tester => tester.RunsAfterSave);
    int lost = testers.Sum(static tester => tester.RunsLost);
    Console.WriteLine($"Killed {kills} times {moment}. The next starts found {before} runs as before the save, "
        + $"{after} as after it, {lost} lost, mixed or with a torn file.");
    return lost == 0;
}

// Returns whether no start was silent about a run that was not shared.
bool Share(string command, int endings, string description)
{
    int lanes = Math.Max(1, Environment.ProcessorCount / 2);
    var testers = Enumerable.Range(0, lanes)
        .Select(lane => new CloudTester(command, (endings + lane) / lanes))
        .ToArray();
    Parallel.ForEach(testers, new() { MaxDegreeOfParallelism = lanes }, static tester => tester.Run());

    Console.WriteLine($"{string.Format(CultureInfo.InvariantCulture, description, endings)}. The next starts made "
        + $"{Count(Reports.Alike)} runs alike, {Count(Reports.Asked)} more after a question, and left "
        + $"{Count(Reports.Silent)} different in silence. {Count(Reports.Joined)} times, a new machine got the run.");
    return Count(Reports.Silent) == 0;

    int Count(string report) => testers.Sum(tester => tester.Counts.GetValueOrDefault(report));
}
