using System.Globalization;
using Balance;
using Game.Tests;

// Plays the first three days of 200 new games without a window, as each of two model players, and prints what the days
// brought beside what they were designed to bring: "dotnet run -c Release --project tests/Balance".
// Another number of games, and the name of one player, may follow after "--".
// Exits with 1 if the median of the books sold on a day lies outside its designed range.
int games = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 200;
var players = args.Length > 1 ? [ModelPlayer.All.Single(player => player.Name == args[1])] : ModelPlayer.All;

var report = new BalanceReport(Console.Out);
Console.SetOut(TextWriter.Null);            // silences the game's log
GameHost.RecordInitialState();

foreach (var player in players)
    report.Print(player, [.. Enumerable.Range(1, games).Select(seed => FirstDays.Play(player, seed))]);

return report.HasFailed ? 1 : 0;
