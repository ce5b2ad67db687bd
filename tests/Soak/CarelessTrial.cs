using System.Diagnostics;
using System.Text.Json;
using Game.Tests;

namespace Soak;

/// <summary>
/// Lets careless players play many days side by side, each from another morning, and sums up what they have met.
/// </summary>
sealed class CarelessTrial
{
    const int MaxDaysPerRun = 25, MinRuns = 4;

    readonly Diary diary = new();
    int days, faultyRuns;

    /// <summary>Plays the days in processes of their own, and prints what happened. Returns false at a fault.</summary>
    public bool Play(int count, int seed)
    {
        var watch = Stopwatch.StartNew();
        int runs = Math.Max(MinRuns, (count + MaxDaysPerRun - 1) / MaxDaysPerRun);
        int daysPerRun = (count + runs - 1) / runs;
        WorkerProcesses.Run(
            Enumerable.Range(seed, runs).Select(run => (string[])["careless", $"{daysPerRun}", $"{run}"]), Add);

        foreach (string line in diary.Summary) Console.WriteLine(line);
        Console.WriteLine(
            $"{days} days in {runs} runs, {faultyRuns} with a fault, in {watch.Elapsed.TotalSeconds:0} s");
        return faultyRuns == 0;
    }

    /// <summary>Plays some days in this process, and writes the result for the process that has started it.</summary>
    public static void PlayRun(int days, int seed)
    {
        var output = Console.Out;
        var report = new StringWriter();
        Console.SetOut(report);
        using var run = new SoakRun(seed) { IsCareless = true };
        bool isClean = run.Play(days);
        output.Write(JsonSerializer.Serialize(new Result(run.Days, isClean, $"{report}", run.Counts)));
    }

    void Add(string[] arguments, string output, bool hasCrashed)
    {
        string name = $"run with seed {arguments[^1]}";
        if (hasCrashed)
        {
            faultyRuns++;
            Console.WriteLine($"{name}: the process has crashed. {output}");
            return;
        }

        var result = JsonSerializer.Deserialize<Result>(output)!;
        days += result.Days;
        foreach (var (entry, count) in result.Counts) diary.Count(entry, count);
        Console.WriteLine($"{name}: {result.Days} days{(result.IsClean ? "" : $"\n{result.Report}")}");
        if (!result.IsClean) faultyRuns++;
    }

    /// <summary>What has become of one run.</summary>
    sealed record Result(int Days, bool IsClean, string Report, Dictionary<string, int> Counts);
}
