using Engine;

namespace Game;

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

    /// <summary>Runs and awaits the queued jobs until none is left, including jobs that are added meanwhile.</summary>
    public async Task ExecuteAndClear()
    {
        while (items is [var first, ..])
        {
            items.RemoveAt(0);
            try
            {
                await first.Work();
            }
            catch (Exception error)
            {
                Log.Exception(nameof(AsyncPriorityQueue), error);
            }
        }
    }
}
