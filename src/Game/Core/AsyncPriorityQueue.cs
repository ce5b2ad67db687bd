using Engine;

namespace Game;

/// <summary>
/// Work to be done in one step of a scene change, one piece after the other: the highest priority first, among equals the
/// newest. What fails is logged and the rest goes on. Work that needs no waiting returns a completed task.
/// </summary>
public sealed class AsyncPriorityQueue
{
    readonly List<(int Priority, Func<Task> Work)> items = [];

    public bool Empty => items.Count == 0;

    public void AddTask(int priority, Func<Task> work)
    {
        int place = items.FindIndex(item => item.Priority <= priority);
        items.Insert(place < 0 ? items.Count : place, (priority, work));
    }

    /// <summary>Work may add more work, which then takes its turn as well.</summary>
    public async Task ExecuteAndClear()
    {
        while (items is [var first, ..])
        {
            items.RemoveAt(0);
            try { await first.Work(); }
            catch (Exception error) { Log.Exception(nameof(AsyncPriorityQueue), error); }
        }
    }
}
