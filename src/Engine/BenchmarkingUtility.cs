using System.Diagnostics;

namespace Engine;

/// <summary>Measures how long work takes, in seconds of real time.</summary>
public static class BenchmarkingUtility
{
    public static double Measure(Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Waits for a task, and returns how long that took. Fails with the task.</summary>
    public static async Task<double> Measure(Task task)
    {
        long start = Stopwatch.GetTimestamp();
        await task;
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Runs an action and logs the seconds that it took, followed by a name.</summary>
    public static void BenchAndLog(Action action, string name) => Log.Message($"{Measure(action)} {name}");

    /// <summary>
    /// Logs the seconds that a running task still takes, followed by a name, once it has completed. Returns at once.
    /// </summary>
    public static void BenchAndLog(Task task, string name)
    {
        _ = LogWhenCompleted();

        async Task LogWhenCompleted() => Log.Message($"{await Measure(task)} {name}");
    }
}
