using System.Diagnostics;
using System.Globalization;
using Engine;
using Game;

// Lets random players play the story, from the first morning to the sign over the door, and for some days after:
// "dotnet run -c Release --project tests/Story". Another number of players, and a seed, may follow after "--". It
// prints the nodes of the scripts that nobody has reached, and exits with 1 at any fault: a scene out of order, a
// dialogue that hangs, a day that does not end, a story that does not reach its end, or a logged error.
int players = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 50;
int seed = args.Length > 1 ? int.Parse(args[1], CultureInfo.InvariantCulture) : 1;

var output = Console.Out;
Console.SetOut(TextWriter.Null);            // silences the game's log
Console.SetError(TextWriter.Null);
StaticState.RecordInitialValues(typeof(World).Assembly);
StaticState.RecordInitialValues(typeof(GameSave).Assembly);

HashSet<string> reached = [];
string[] nodes = [];
int faults = 0;
for (int i = 0; i < players; i++)
{
    var watch = Stopwatch.StartNew();
    var run = new StoryRun(seed + i);
    run.Play();
    nodes = run.Nodes;
    reached.UnionWith(run.Diary.ReachedNodes);
    faults += run.Faults.Count;

    output.WriteLine($"player {seed + i}: {run.Days} days, {run.Diary.Played.Count} dialogues, "
        + $"{reached.Intersect(nodes).Count()} of {nodes.Length} nodes so far, {watch.Elapsed.TotalSeconds:0} s");
    foreach (string fault in run.Faults) output.WriteLine($"    FAULT {fault}");
}

string[] missing = [.. nodes.Except(reached)];
output.WriteLine($"{missing.Length} nodes were never reached: {string.Join(", ", missing)}");
return faults == 0 ? 0 : 1;
