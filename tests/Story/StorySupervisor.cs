using Game.Tests;

namespace Story;

/// <summary>
/// Lets several players play at the same time, each in a process of its own, and sums up their reports.
/// </summary>
sealed class StorySupervisor
{
    readonly HashSet<string> nodes = [], reached = [];
    bool isFaultless = true;

    /// <summary>Lets the players with some seeds play, and returns whether there was no fault.</summary>
    public bool Run(IEnumerable<int> seeds)
    {
        WorkerProcesses.Run(seeds.Select(static seed => (string[])["player", $"{seed}"]), Read);

        string[] missing = [.. nodes.Except(reached).Order()];
        Console.WriteLine($"{missing.Length} of {nodes.Count} nodes were never reached: {string.Join(", ", missing)}");
        return isFaultless;
    }

    void Read(string[] arguments, string report, bool hasCrashed)
    {
        string player = string.Join(' ', arguments);
        foreach (string line in report.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string text = line[(line.IndexOf('\t') + 1)..];
            if (line.StartsWith(StoryRun.Node, StringComparison.Ordinal)) nodes.Add(text);
            else if (line.StartsWith(StoryRun.Reached, StringComparison.Ordinal)) reached.Add(text);
            else if (line.StartsWith(StoryRun.Fault, StringComparison.Ordinal)) isFaultless = false;

            bool isForReader = line.StartsWith(StoryRun.Fault, StringComparison.Ordinal)
                || line.StartsWith(StoryRun.Summary, StringComparison.Ordinal);
            if (isForReader) Console.WriteLine($"{player}: {text}");
        }

        if (!hasCrashed) return;

        isFaultless = false;
        Console.WriteLine($"{player}: the process has crashed");
    }
}
