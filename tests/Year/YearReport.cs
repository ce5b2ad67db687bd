using Framework;
using Game.Tests;

namespace Year;

/// <summary>Sums up the runs of one model player, and compares them with the design.</summary>
sealed class YearReport(string player, TextWriter output)
{
    readonly List<YearResult> runs = [];

    /// <summary>Whether all runs have ended well.</summary>
    public bool IsFaultless { get; private set; } = true;

    /// <summary>Whether the median of every figure lies within its designed range.</summary>
    public bool IsAsDesigned { get; private set; } = true;

    /// <summary>Adds what one run has brought, and prints what went wrong in it.</summary>
    public void Add(int seed, YearResult run)
    {
        runs.Add(run);
        bool hasMissedEnding = run.DayOfEnding is null && run.Figures.ContainsKey(Date.DAYS_PER_YEAR);
        string ending = hasMissedEnding ? ", no ending" : "";
        if (run.DayOfEnding is { } day) ending = $", the village unfolded on day {day}";
        output.WriteLine($"{player} {seed}: {run.Seconds:0} s{ending}");
        foreach (string fault in run.Faults) output.WriteLine($"    {fault}");

        IsFaultless &= run.Faults.Count == 0 && !hasMissedEnding;
    }

    /// <summary>Prints each figure of the days that runs have reached, with its median, range and target.</summary>
    public void Print()
    {
        int[] days = [.. YearTargets.Days.Where(day => GetFigures(day).Count > 0)];
        if (days.Length == 0) return;

        output.WriteLine($"{player}, at the end of the day; designed below, * is out of range");
        output.WriteLine($"{"",-8}{string.Concat(days.Select(static day => $"{day,-21}"))}");
        output.WriteLine($"{"runs",-8}{string.Concat(days.Select(day => $"{GetFigures(day).Count,-21}"))}");
        foreach (string figure in GetFigures(days[0])[0].Keys)
        {
            output.WriteLine($"{figure,-8}{string.Concat(days.Select(day => $"{Measure(figure, day),-21}"))}");
            var targets = days.Select(day => $"{YearTargets.Get(player, figure, day),-21}");
            output.WriteLine($"{"",-8}{string.Concat(targets)}");
        }

        PrintMemory();
    }

    string Measure(string figure, int day)
    {
        var measured = Spread.Of(GetFigures(day).Select(figures => figures[figure]));
        bool isAsDesigned = YearTargets.Get(player, figure, day).Contains(measured.Median);
        IsAsDesigned &= isAsDesigned;
        return isAsDesigned ? $"{measured}" : $"{measured} *";
    }

    /// <summary>Returns the figures of all runs that have reached the end of a day.</summary>
    List<Dictionary<string, int>> GetFigures(int day) =>
        [.. runs.Where(run => run.Figures.ContainsKey(day)).Select(run => run.Figures[day])];

    void PrintMemory()
    {
        foreach (var day in runs.SelectMany(static run => run.Memory).GroupBy(static entry => entry.Key))
            output.WriteLine(
                $"memory at the end of day {day.Key}: {day.Average(static entry => entry.Value / 1e6):0.0} MB");
    }
}
