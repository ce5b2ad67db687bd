using System.Diagnostics;
using System.Globalization;

namespace Damage;

/// <summary>
/// Spreads the trials over worker processes and prints the totals. A worker that dies or hangs counts against the
/// trial that it was in, and is replaced by one that goes on with the next.
/// </summary>
sealed class TrialSupervisor(int fileCount, int seed)
{
    static readonly TimeSpan timeout = TimeSpan.FromMinutes(3);

    readonly int workerCount = Math.Max(1, Environment.ProcessorCount / 2);
    readonly List<(string Kind, Outcome Outcome)> results = [];

    /// <summary>Runs all trials, and returns whether none did harm.</summary>
    public bool Run()
    {
        Task.WaitAll(Enumerable.Range(0, workerCount).Select(RunLane));

        PrintTotals("failed file calls", nameof(DiskFaultTrial));
        PrintTotals("cases of damage", nameof(DamageTrial));
        PrintTotals("cases of damage in the cloud", nameof(CloudTrial));
        return results.TrueForAll(static result => result.Outcome <= Outcome.PlayerTold);
    }

    /// <summary>Runs one worker's share of the trials, starting a new process after every crash.</summary>
    async Task RunLane(int first)
    {
        while (await RunWorker(first) is { } crashed) first = crashed + workerCount;
    }

    /// <summary>
    /// Runs one worker process. Returns the number of the trial that it died in, or null if it finished.
    /// </summary>
    async Task<int?> RunWorker(int first)
    {
        string[] arguments = ["worker", $"{fileCount}", $"{seed}", $"{first}", $"{workerCount}"];
        using var worker = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true })!;

        string[]? trial = null;
        var unfinished = Outcome.Crash;
        try
        {
            while (await worker.StandardOutput.ReadLineAsync().WaitAsync(timeout) is { } line)
            {
                string[] words = line.Split('\t');
                if (words[0] == TrialWorker.Finished) return null;

                if (words[0] == TrialWorker.Began) trial = words;
                else Record(trial!, Enum.Parse<Outcome>(words[0]), words[1]);
            }
        }
        catch (TimeoutException)
        {
            worker.Kill();
            unfinished = Outcome.BlockedStart;
        }

        if (trial is null) throw new InvalidOperationException("The game fails even on intact files.");

        Record(trial, unfinished, "the process died or hung");
        return int.Parse(trial[1], CultureInfo.InvariantCulture);
    }

    /// <param name="trial">The words of the line with which the worker began the trial.</param>
    void Record(string[] trial, Outcome outcome, string message)
    {
        if (outcome > Outcome.PlayerTold) Console.WriteLine($"{outcome} in trial {trial[1]}, {trial[3]}: {message}");

        lock (results) results.Add((trial[2], outcome));
    }

    void PrintTotals(string title, string kind)
    {
        var outcomes = results.Where(result => result.Kind == kind).Select(result => result.Outcome);
        Console.WriteLine(
            $"{outcomes.Count()} {title}: {Count(Outcome.Unnoticed)} cost nothing, {Count(Outcome.PlayerTold)} were "
            + $"reported to the player; {Count(Outcome.Crash)} crashes, {Count(Outcome.BlockedStart)} blocked starts, "
            + $"{Count(Outcome.SilentLoss)} silent losses, {Count(Outcome.GoodCopyIgnored)} good copies ignored, "
            + $"{Count(Outcome.GoodCopyOverwritten)} good copies overwritten.");

        int Count(Outcome outcome) => outcomes.Count(other => other == outcome);
    }
}
