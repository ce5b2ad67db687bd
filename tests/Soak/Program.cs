using System.Globalization;
using Soak;

// Plays 1,000 random days of the real game without a window: "dotnet run -c Release --project tests/Soak".
// Another number of days, and a seed, may follow after "--". Exits with 1 at the first fault: a day that does not end,
// a book or a mark that is not accounted for, statistics that disagree, input that does nothing, or a logged error.
// Loading takes real time and so a varying number of frames, which lets two runs from one seed drift apart. A fault is
// therefore printed with the moves that led to it.
int days = args.Length > 0 ? Parse(args[0]) : 1000;
int seed = args.Length > 1 ? Parse(args[1]) : 1;

using var run = new SoakRun(seed);
return run.Play(days) ? 0 : 1;

static int Parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);
