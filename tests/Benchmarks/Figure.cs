using System.Diagnostics;
using Engine;

namespace Benchmarks;

/// <summary>Measures, and prints one line: what it was, how much came out, how much is allowed.</summary>
static class Figure
{
    const double ByFar = 2;             // a busy machine alone does not do that

    static readonly StreamWriter output = new(Console.OpenStandardOutput()) { AutoFlush = true };

    public static bool HasFailed { get; private set; }

    /// <summary>What happens once in the life of a program, compiling included.</summary>
    /// <param name="limit">In milliseconds.</param>
    public static void MeasureOnce(string what, double limit, Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        Report(what, Stopwatch.GetElapsedTime(start).TotalMilliseconds, limit, "ms");
    }

    /// <summary>The time of one call and what it allocates, as the medians of some rounds.</summary>
    /// <param name="limit">In microseconds.</param>
    /// <param name="bytes">How many may be allocated, where that matters.</param>
    public static void MeasurePerCall(string what, double limit, Action action, int calls = 10_000, double? bytes = null)
    {
        const int Rounds = 25;
        for (int i = 0; i < calls; i++) action();                   // until it is compiled for good
        double[] times = new double[Rounds], allocated = new double[Rounds];
        for (int round = 0; round < Rounds; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            for (int i = 0; i < calls; i++) action();
            times[round] = Stopwatch.GetElapsedTime(start).TotalMicroseconds / calls;
            allocated[round] = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / calls;
        }
        Report(what, Median(times), limit, "µs");
        if (bytes is { } allowed) Report("    allocated by it", Median(allocated), allowed, "bytes");
    }

    /// <summary>Milliseconds until a frame is really painted. A hidden window alone would let frames pile up.</summary>
    public static double TimeDrawnFrame()
    {
        long start = Stopwatch.GetTimestamp();
        Frame.Step(1 / 60f);
        RenderTarget.Window.ReadPixel(0, 0);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public static double Median(IEnumerable<double> values) => values.Order().ElementAt(values.Count() / 2);

    public static void Report(string what, double value, double limit, string unit)
    {
        bool isFarOff = value > limit * ByFar;
        HasFailed |= isFarOff;
        output.WriteLine($"{what,-70} {value,9:0.##} {unit,-5}  of {limit,6:0.##}{(isFarOff ? "   FAR TOO MUCH" : value > limit ? "   too much" : "")}");
    }
}
