using System.Diagnostics;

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
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.ForEach(seeds, options, RunPlayer);

        string[] missing = [.. nodes.Except(reached).Order()];
        Console.WriteLine($"{missing.Length} of {nodes.Count} nodes were never reached: {string.Join(", ", missing)}");
        return isFaultless;
    }

    void RunPlayer(int seed)
    {
        string[] arguments = ["player", $"{seed}"];
        using var player = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true })!;
        string[] report = player.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        player.WaitForExit();
        lock (nodes) Read(report, seed, hasCrashed: player.ExitCode != 0);
    }

    void Read(string[] report, int seed, bool hasCrashed)
    {
        foreach (string line in report)
        {
            string text = line[(line.IndexOf('\t') + 1)..];
            if (line.StartsWith(StoryRun.Node, StringComparison.Ordinal)) nodes.Add(text);
            else if (line.StartsWith(StoryRun.Reached, StringComparison.Ordinal)) reached.Add(text);
            else if (line.StartsWith(StoryRun.Fault, StringComparison.Ordinal)) isFaultless = false;

            bool isForReader = line.StartsWith(StoryRun.Fault, StringComparison.Ordinal)
                || line.StartsWith(StoryRun.Summary, StringComparison.Ordinal);
            if (isForReader) Console.WriteLine($"player {seed}: {text}");
        }

        if (!hasCrashed) return;

        isFaultless = false;
        Console.WriteLine($"player {seed}: the process has crashed");
    }
}
