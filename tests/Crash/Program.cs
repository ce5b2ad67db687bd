using System.Globalization;
using Crash;

// Kills the game in the middle of a save, 500 times, and checks that the next start finds the run as it was before or
// after that save: "dotnet run -c Release --project tests/Crash". Another number of kills may follow after "--".
if (args is [SavingProcess.Command, var folder, var slot])
{
    SavingProcess.Run(folder, int.Parse(slot, CultureInfo.InvariantCulture));
    return 0;
}

int kills = args is [var wanted] ? int.Parse(wanted, CultureInfo.InvariantCulture) : 500;
int lanes = Math.Max(1, Environment.ProcessorCount / 2);
var testers = Enumerable.Range(0, lanes).Select(lane => new CrashTester((kills + lane) / lanes)).ToArray();
Parallel.ForEach(testers, new() { MaxDegreeOfParallelism = lanes }, tester => tester.Run());

int before = testers.Sum(static tester => tester.RunsBeforeSave);
int after = testers.Sum(static tester => tester.RunsAfterSave);
int lost = testers.Sum(static tester => tester.RunsLost);
Console.WriteLine($"Killed {kills} times in the middle of a save. The next starts found {before} runs as before it, "
    + $"{after} as after it, {lost} lost, mixed or with a torn file.");
return lost == 0 ? 0 : 1;
