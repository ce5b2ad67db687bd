using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Runs work as a named sample, which profilers and tracing tools record by listening to the activity source
/// "Engine". Without a listener, nothing is recorded.
/// </summary>
public static class Profiling
{
    public const string SourceName = "Engine";

    static readonly ActivitySource source = new(SourceName);

    /// <summary>Runs an action as a sample.</summary>
    public static void Do(Action action, [CallerMemberName] string sampleName = "")
    {
        using var sample = source.StartActivity(sampleName);
        action();
    }

    /// <summary>Runs a function as a sample and returns its result.</summary>
    public static T Do<T>(Func<T> function, [CallerMemberName] string sampleName = "")
    {
        using var sample = source.StartActivity(sampleName);
        return function();
    }

    /// <summary>Runs asynchronous work as a sample, which ends when the task has completed or failed.</summary>
    public static async Task DoAsync(Func<Task> work, [CallerMemberName] string sampleName = "")
    {
        using var sample = source.StartActivity(sampleName);
        await work();
    }

    /// <inheritdoc cref="DoAsync(Func{Task}, string)"/>
    public static async Task<T> DoAsync<T>(Func<Task<T>> work, [CallerMemberName] string sampleName = "")
    {
        using var sample = source.StartActivity(sampleName);
        return await work();
    }
}
