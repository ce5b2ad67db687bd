using System.Collections.Concurrent;
using System.Diagnostics;

namespace Engine;

/// <summary>Has pictures and letters painted before they are seen, so that no frame has to wait for them.</summary>
public static class Pictures
{
    static readonly TimeSpan timeInFrame = TimeSpan.FromMilliseconds(2);

    /// <summary>
    /// Paints all that a part of the interface can show, hidden parts and other states included, on worker threads. Call it
    /// behind a loading cover, before the part is shown for the first time.
    /// </summary>
    public static async Task Prepare(UIObject part)
    {
        if (!Gpu.IsReady) return;
        var wanted = Painter.FindMissing(part);
        var done = new ConcurrentQueue<(PaintKey Key, Painted Painted)>();
        var spareMainThread = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 2) };
        var work = Task.Run(() => Parallel.ForEach(wanted, spareMainThread, key => done.Enqueue((key, Painted.Paint(key)))));
        while (!work.IsCompleted || !done.IsEmpty)
        {
            long start = Stopwatch.GetTimestamp();
            while (Stopwatch.GetElapsedTime(start) < timeInFrame && done.TryDequeue(out var it)) Atlas.Add(it.Key, it.Painted);
            await new Frames(1);
        }
        await work;
    }
}
