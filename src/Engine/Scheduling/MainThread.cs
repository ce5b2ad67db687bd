using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// Brings the continuation of every <c>await</c> back to the main thread, at the start of a frame. Tasks that await one short
/// thing after another get several turns in one frame, but reading many files is still best done in one <see cref="Task.Run(Action)"/>.
/// Installing it anew forgets whatever still waits: after a restart nothing of the old game wakes up in the new one.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(0.5), longest = TimeSpan.FromMilliseconds(4);
    [OutlivesRestart("the thread stays the same")] static MainThread current = new();

    readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> waiting = new();

    static MainThread() => TaskScheduler.UnobservedTaskException += static (_, failure) => Log.Exception("Task", failure.Exception);

    public static void Install() => SetSynchronizationContext(current = new());

    public override void Post(SendOrPostCallback call, object? state) => waiting.Enqueue((call, state));
    public override void Send(SendOrPostCallback call, object? state) => throw new NotSupportedException("Post, or the game stands still");
    public override SynchronizationContext CreateCopy() => this;

    internal static void RunQueued()
    {
        var before = current;
        before.Run();
        if (before != current) SetSynchronizationContext(current);          // a task that installed it gave the old one back when it paused
    }

    void Run()
    {
        if (waiting.IsEmpty) return;
        long start = Stopwatch.GetTimestamp(), last = start;
        while (this == current && Stopwatch.GetElapsedTime(start) < longest && Stopwatch.GetElapsedTime(last) < patience)
        {
            if (!waiting.TryDequeue(out var item))
            {
                Thread.Yield();             // what has just gone on may wait for something short: cheaper than a frame
                continue;
            }
            try { item.Call(item.State); }
            catch (Exception error) { Log.Exception("Task", error); }       // what an async void method threw
            last = Stopwatch.GetTimestamp();
        }
    }
}
