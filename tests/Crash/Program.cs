using System.Globalization;
using Crash;
using Game.Tests;

// Kills the game 500 times in the middle of a save, and 500 times while it buys from the newspaper and changes the day.
// Checks that the next start finds the run as it was before or after the save, early runs as well as late ones:
// "dotnet run -c Release --project tests/Crash". Another number may follow after "--".
if (args is [var command, var folder, var slotNumber])
{
    GameHost.RecordInitialState();

    int slot = int.Parse(slotNumber, CultureInfo.InvariantCulture);
    if (command == TradingProcess.Command) TradingProcess.Run(folder, slot);
    else SavingProcess.Run(folder, slot);
    return 0;
}

int kills = args is [var wanted] ? int.Parse(wanted, CultureInfo.InvariantCulture) : 500;
bool areSavesSafe = Kill(SavingProcess.Command, "in the middle of a save");
bool isTradeSafe = Kill(TradingProcess.Command, "while buying or changing the day");
return areSavesSafe && isTradeSafe ? 0 : 1;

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
