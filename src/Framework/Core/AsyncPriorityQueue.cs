using Engine;

namespace Framework;

/// <summary>
/// A queue of asynchronous jobs that run one after another: the highest priority first, and among equal priorities the
/// newest. A job that fails is logged and the others still run.
/// </summary>
public sealed class AsyncPriorityQueue
{
    readonly List<(int Priority, Func<Task> Work)> items = [];

    public bool Empty => items.Count == 0;

    public void AddTask(int priority, Func<Task> work)
    {
        int index = items.FindIndex(item => item.Priority <= priority);
        items.Insert(index < 0 ? items.Count : index, (priority, work));
    }

    public void Clear() => items.Clear();

    /// <summary>Empties the queue and starts all of its jobs in order, without waiting for any of them.</summary>
    public void ExecuteUnYieldedAndClear()
    {
        var started = items.ToArray();
        Clear();
        foreach (var (_, work) in started) _ = Run(work);
    }

    /// <summary>Runs and awaits the queued jobs until none is left, including jobs that are added meanwhile.</summary>
    public async Task ExecuteAndClear()
    {
        while (items is [var first, ..])
        {
            items.RemoveAt(0);
            await Run(first.Work);
        }
    }

    static async Task Run(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception error)
        {
            Log.Exception(nameof(AsyncPriorityQueue), error);
        }
    }
}
