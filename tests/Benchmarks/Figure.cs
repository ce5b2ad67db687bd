using System.Diagnostics;
using Engine;

namespace Benchmarks;

/// <summary>Takes measurements and prints each as one line: its description, its value and its limit.</summary>
static class Figure
{
    const double FailureFactor = 2;     // a busy machine alone does not double a figure

    static readonly StreamWriter output = new(Console.OpenStandardOutput()) { AutoFlush = true };

    public static bool HasFailed { get; private set; }

    /// <summary>Times a single call, including JIT compilation, and reports it.</summary>
    /// <param name="limit">In milliseconds.</param>
    public static void MeasureOnce(string what, double limit, Action action) =>
        Report(what, BenchmarkingUtility.Measure(action) * 1000, limit, "ms");

    /// <summary>Reports the time and the allocations of one call, as medians over several rounds.</summary>
    /// <param name="limit">In microseconds.</param>
    /// <param name="bytes">The limit for allocations per call. Without it they are not reported.</param>
    public static void MeasurePerCall(
        string what, double limit, Action action, int calls = 10_000, double? bytes = null)
    {
        const int Rounds = 25;
        for (int i = 0; i < calls; i++) action();                   // warm-up

        double[] times = new double[Rounds], allocated = new double[Rounds];
        for (int round = 0; round < Rounds; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < calls; i++) action();
            times[round] = Stopwatch.GetElapsedTime(start).TotalMicroseconds / calls;
            allocated[round] = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / calls;
        }

        Report(what, Median(times), limit, "µs");
        if (bytes is { } allowed) Report("    allocated by it", Median(allocated), allowed, "bytes");
    }

    /// <summary>Steps one frame and returns its duration in milliseconds, including the wait for the GPU.</summary>
    public static double TimeDrawnFrame(float seconds = 1 / 60f)
    {
        long start = Stopwatch.GetTimestamp();
        Frame.Step(seconds);
        RenderTarget.Window.ReadPixel(0, 0);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public static double Median(IEnumerable<double> values) => values.Order().ElementAt(values.Count() / 2);

    public static void Report(string what, double value, double limit, string unit)
    {
        bool isFarOff = value > limit * FailureFactor;
        HasFailed |= isFarOff;

        string verdict = value > limit ? "   too much" : "";
        if (isFarOff) verdict = "   FAR TOO MUCH";
        output.WriteLine($"{what,-70} {value,9:0.##} {unit,-5}  of {limit,6:0.##}{verdict}");
    }
}
