namespace Engine;

/// <summary>Does one piece of work after another on worker threads, in the order in which they were added.</summary>
public sealed class WorkQueue
{
    readonly Lock gate = new();

    /// <summary>Over when all that has been added so far is done. It never fails.</summary>
    public Task Completion { get; private set; } = Task.CompletedTask;

    public Task<T> Add<T>(Func<Task<T>> work)
    {
        lock (gate)
        {
            var result = Completion.ContinueWith(_ => work(), TaskScheduler.Default).Unwrap();
            Completion = result.ContinueWith(static _ => { }, TaskScheduler.Default);
            return result;
        }
    }

    public Task<T> Add<T>(Func<T> work) => Add(() => Task.FromResult(work()));
}
