using System.Globalization;
using Damage;

// Attacks the player's files, of early and late runs, and starts the real game on them:
// "dotnet run -c Release --project tests/Damage".
// It fails every file call of a start, a save, a purchase, a day change and a deletion in turn. Then it damages 10,000
// saves and settings files, and 2,000 times the folder through which machines share their runs.
// Another number of files, and a seed, may follow after "--". Exits with 1 if any trial did harm.
if (args is ["worker", .. var numbers])
{
    int[] values = Array.ConvertAll(numbers, Parse);
    TrialWorker.Run(fileCount: values[0], seed: values[1], first: values[2], step: values[3]);
    return 0;
}

var supervisor = new TrialSupervisor(
    fileCount: args.Length > 0 ? Parse(args[0]) : 10_000,
    seed: args.Length > 1 ? Parse(args[1]) : 1);
return supervisor.Run() ? 0 : 1;

static int Parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);
