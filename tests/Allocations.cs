namespace Engine;

/// <summary>For tests of what runs in every frame.</summary>
static class Allocations
{
    /// <summary>In bytes, the least of a few tries: the first one prepares things, and a collection may spoil another.</summary>
    public static long Measure(Action action, int calls) => Enumerable.Range(0, 3).Min(_ =>
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < calls; i++) action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    });
}
