using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Owns the id of an OpenGL object. The object is deleted on disposal, or in the first frame after the handle was
/// garbage-collected.
/// </summary>
sealed class GpuHandle(uint id, Action<uint> delete) : IDisposable
{
    [OutlivesRestart("the OpenGL context lasts as long as the process")]
    static readonly ConcurrentQueue<(uint Id, Action<uint> Delete)> finalized = new();

    // The finalizer thread has no OpenGL context, so the deletion is left to the main thread.
    ~GpuHandle() => finalized.Enqueue((id, delete));

    public uint Id => id;

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        delete(id);
    }

    /// <summary>Deletes the OpenGL objects whose handles were garbage-collected. Main thread only.</summary>
    public static void DeleteFinalized()
    {
        while (finalized.TryDequeue(out var handle)) handle.Delete(handle.Id);
    }
}
