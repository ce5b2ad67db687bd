namespace Engine;

/// <summary>A serial task queue: runs jobs on worker threads, one at a time, in the order they were added.</summary>
public sealed class WorkQueue
{
    readonly Lock gate = new();

    /// <summary>A task that completes when all jobs queued so far have ended. It succeeds even if jobs fail.</summary>
    public Task Completion { get; private set; } = Task.CompletedTask;

    /// <summary>Queues a job and returns the task of its result or exception. Can be called on any thread.</summary>
    public Task<T> Add<T>(Func<Task<T>> job)
    {
        lock (gate)
        {
            var result = Completion.ContinueWith(_ => job(), TaskScheduler.Default).Unwrap();
            Completion = result.ContinueWith(static _ => { }, TaskScheduler.Default);
            return result;
        }
    }

    /// <inheritdoc cref="Add{T}(Func{Task{T}})"/>
    public Task<T> Add<T>(Func<T> job) => Add(() => Task.FromResult(job()));
}
