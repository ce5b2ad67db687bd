using System.Diagnostics;

namespace Benchmarks;

static class Figure
{
    /// <summary>The median time of one call, and what it allocates.</summary>
    public static void PerCall(string what, Action action, int calls = 10_000)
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
        long bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / calls / Rounds;
        Console.WriteLine($"{what,-60} {times.Order().ElementAt(Rounds / 2),8:0.00} µs {bytes,8} bytes");
    }

    /// <summary>What happens once in the life of a program, compiling included.</summary>
    public static void Once(string what, Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        Console.WriteLine($"{what,-60} {Stopwatch.GetElapsedTime(start).TotalMilliseconds,8:0.00} ms");
    }
}
