namespace Engine;

/// <summary>Measures managed allocations, for tests of code that runs every frame.</summary>
static class Allocations
{
    /// <summary>
    /// Returns the bytes allocated by calling an action repeatedly. The result is the least of three tries, because the
    /// first one warms up and a garbage collection can distort another.
    /// </summary>
    public static long Measure(Action action, int calls) => Enumerable.Range(0, 3).Min(_ =>
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < calls; i++) action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    });
}
