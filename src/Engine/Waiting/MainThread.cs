using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Brings the continuation of every <c>await</c> back to the main thread, at the start of a frame. An await that really
/// waits therefore costs a frame: read many files with <see cref="Task.WhenAll(Task[])"/>, not one after another.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    static readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> waiting = new();

    public static void Install() => SetSynchronizationContext(new MainThread());

    public override void Post(SendOrPostCallback call, object? state) => waiting.Enqueue((call, state));
    public override void Send(SendOrPostCallback call, object? state) => throw new NotSupportedException("Post, or the game stands still");
    public override SynchronizationContext CreateCopy() => this;

    internal static void RunWaiting()
    {
        while (waiting.TryDequeue(out var item))
        {
            try { item.Call(item.State); }
            catch (Exception error) { Log.Exception("Task", error); }       // what an async void method threw
        }
    }
}
