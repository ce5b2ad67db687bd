using System.Collections.Concurrent;

namespace Engine;

/// <summary>Something that lives on the graphics card. It goes when nobody refers to it any more, or at once with <see cref="Dispose"/>.</summary>
sealed class GpuHandle(uint id, Action<uint> delete) : IDisposable
{
    [OutlivesRestart("belongs to the context")] static readonly ConcurrentQueue<(uint Id, Action<uint> Delete)> forgotten = new();

    ~GpuHandle() => forgotten.Enqueue((id, delete));        // this runs on a thread without a context

    public uint Id => id;

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        delete(id);
    }

    public static void DeleteFinalized()
    {
        while (forgotten.TryDequeue(out var it)) it.Delete(it.Id);
    }
}
