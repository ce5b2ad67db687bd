using System.Globalization;
using Crash;

// Ends the game without warning while it saves, 500 times, and looks whether the next start finds the run as it was before
// or after that save: "dotnet run -c Release --project tests/Crash". Another number may stand behind "--".
if (args is ["victim", var home, var chosen])
{
    SavingProcess.Run(home, int.Parse(chosen, CultureInfo.InvariantCulture));
    return 0;
}
int kills = args is [var wanted] ? int.Parse(wanted, CultureInfo.InvariantCulture) : 500, lanes = Math.Max(1, Environment.ProcessorCount / 2);
var killers = Enumerable.Range(0, lanes).Select(lane => new CrashTester((kills + lane) / lanes)).ToArray();
Parallel.ForEach(killers, new() { MaxDegreeOfParallelism = lanes }, killer => killer.Run());
int lost = killers.Sum(static killer => killer.RunsLost);
Console.WriteLine($"{kills} times ended in the middle of a save. The next starts found {killers.Sum(static killer => killer.RunsBeforeSave)} runs as before it, "
    + $"{killers.Sum(static killer => killer.RunsAfterSave)} as after it, {lost} lost, mixed or with a torn file.");
return lost == 0 ? 0 : 1;
