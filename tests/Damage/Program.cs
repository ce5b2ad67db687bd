using System.Globalization;
using Damage;

// Attacks the player's files and starts the real game on them: "dotnet run -c Release --project tests/Damage".
// It fails every file call of a start, a save and a deletion in turn, and then damages 10,000 saves and settings files.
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
