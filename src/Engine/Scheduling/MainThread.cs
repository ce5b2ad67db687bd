using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// The synchronization context that resumes every <c>await</c> on the main thread, at the start of a frame. A task
/// can resume several times in one frame, but many small jobs are still best done in one call to <c>Task.Run</c>.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    static readonly TimeSpan frameBudget = TimeSpan.FromMilliseconds(4);

    // How long to spin for another continuation. A task that awaits something short would otherwise lose a frame.
    static readonly TimeSpan spinTime = TimeSpan.FromMilliseconds(0.5);

    [OutlivesRestart("only Install replaces the context")]
    static MainThread installed = new();

    readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> queue = new();

    /// <summary>
    /// Whether each frame waits until the workers are idle and all task continuations have run. A simulation then takes
    /// the same frames every time, however fast the machine is. Players' games never wait.
    /// </summary>
    [field: OutlivesRestart("it belongs to the whole simulation")]
    public static bool WaitsForWorkers { get; set; }

    static bool AreWorkersIdle
    {
        get
        {
            ThreadPool.GetMaxThreads(out int all, out _);
            ThreadPool.GetAvailableThreads(out int idle, out _);
            return idle == all && ThreadPool.PendingWorkItemCount == 0;
        }
    }

    static MainThread()
    {
        TaskScheduler.UnobservedTaskException += static (_, failure) => Log.Exception("Task", failure.Exception);
    }

    /// <summary>
    /// Installs a new synchronization context on the calling thread. Continuations bound to the old one are dropped,
    /// so that no task from before a restart resumes after it.
    /// </summary>
    public static void Install()
    {
        installed = new();
        SetSynchronizationContext(installed);
    }

    public override void Post(SendOrPostCallback callback, object? state) => queue.Enqueue((callback, state));

    public override void Send(SendOrPostCallback callback, object? state) =>
        throw new NotSupportedException("Send would block the game; use Post");

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs the queued task continuations, until none are left or the frame's time budget is spent.</summary>
    internal static void RunQueued()
    {
        var context = installed;
        context.Drain();

        // If an async method called Install, the runtime restored the old context when that method awaited.
        if (context != installed) SetSynchronizationContext(installed);
    }

    void Drain()
    {
        if (queue.IsEmpty && !WaitsForWorkers) return;

        long startTime = Stopwatch.GetTimestamp();
        long lastRunTime = startTime;
        while (this == installed && MayGoOn())
        {
            if (!queue.TryDequeue(out var continuation))
            {
                Thread.Yield();
                continue;
            }

            // Exceptions of async void methods surface here.
            try
            {
                continuation.Callback(continuation.State);
            }
            catch (Exception error)
            {
                Log.Exception("Task", error);
            }
            lastRunTime = Stopwatch.GetTimestamp();
        }

        // The workers are asked first: they post their last continuation before they fall idle.
        bool MayGoOn() => WaitsForWorkers
            ? !AreWorkersIdle || !queue.IsEmpty
            : IsWithin(frameBudget, startTime) && IsWithin(spinTime, lastRunTime);

        static bool IsWithin(TimeSpan limit, long since) => Stopwatch.GetElapsedTime(since) < limit;
    }
}
