using System.Diagnostics;

namespace Benchmarks;

/// <summary>Measures, and prints one line: what it was, how much came out, how much is allowed.</summary>
static class Figure
{
    const double ByFar = 2;             // a busy machine alone does not do that

    public static bool IsOneFarOff { get; private set; }

    /// <summary>What happens once in the life of a program, compiling included.</summary>
    /// <param name="limit">In milliseconds.</param>
    public static void Once(string what, double limit, Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        Tell(what, Stopwatch.GetElapsedTime(start).TotalMilliseconds, limit, "ms");
    }

    /// <summary>The median time of one call, and what it allocates.</summary>
    /// <param name="limit">In microseconds.</param>
    /// <param name="bytes">How many may be allocated, where that matters.</param>
    public static void PerCall(string what, double limit, Action action, int calls = 10_000, double? bytes = null)
    {
        const int Rounds = 25;
        for (int i = 0; i < calls; i++) action();                   // until it is compiled for good
        var times = new double[Rounds];
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int round = 0; round < Rounds; round++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < calls; i++) action();
            times[round] = Stopwatch.GetElapsedTime(start).TotalMicroseconds / calls;
        }
        double allocated = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / calls / Rounds;
        Tell(what, times.Order().ElementAt(Rounds / 2), limit, "µs");
        if (bytes is { } allowed) Tell($"    allocated by it", allocated, allowed, "bytes");
    }

    public static void Tell(string what, double value, double limit, string unit)
    {
        bool isFarOff = value > limit * ByFar;
        IsOneFarOff |= isFarOff;
        Console.WriteLine($"{what,-70} {value,9:0.##} {unit,-5}  of {limit,6:0.##}{(isFarOff ? "   FAR TOO MUCH" : value > limit ? "   too much" : "")}");
    }
}
