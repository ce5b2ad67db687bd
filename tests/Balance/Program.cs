using System.Globalization;
using Balance;
using Game.Tests;

// Plays the first three days of 200 new games without a window, as each of two model players, and prints what the days
// brought beside what they were designed to bring: "dotnet run -c Release --project tests/Balance".
// Another number of games, and the name of one player, may follow after "--".
// Exits with 1 if the median of the books sold on a day lies outside its designed range.
//
// "-- Advice" instead words 10,000 requests for a book, or another number, and answers each with every shelved book that
// grants all that was said. It exits with 1 if such a book does not delight, and the player does not see why.
var output = Console.Out;
Console.SetOut(TextWriter.Null);            // silences the game's log
GameHost.RecordInitialState();

if (args is ["Advice", ..])
{
    var trial = new AdviceTrial();
    trial.Run(args.Length > 1 ? Parse(args[1]) : 10_000);
    trial.Print(output);
    return trial.IsFair ? 0 : 1;
}

int games = args.Length > 0 ? Parse(args[0]) : 200;
var players = args.Length > 1 ? [ModelPlayer.All.Single(player => player.Name == args[1])] : ModelPlayer.All;

var report = new BalanceReport(output);
foreach (var player in players)
    report.Print(player, [.. Enumerable.Range(1, games).Select(seed => FirstDays.Play(player, seed))]);

return report.HasFailed ? 1 : 0;

static int Parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);
