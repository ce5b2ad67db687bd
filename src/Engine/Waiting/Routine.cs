using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Work spread over frames. A step may yield <c>null</c> (until the next frame), an <see cref="IWait"/>, a
/// <see cref="Task"/>, or further steps, which run in its place and cost no frame of their own. Others can wait for the
/// routine, by yielding or awaiting it: they go on when it has ended, whatever ended it.
/// </summary>
public sealed class Routine : IWait
{
    static readonly LiveList<Routine> running = new();

    readonly Stack<IEnumerator> steps = new();
    readonly Component owner;
    TaskCompletionSource? ended;
    IWait? wait;
    long lastFrame = -1;
    bool isStepping;

    internal Routine(IEnumerator first, Component owner)
    {
        steps.Push(first);
        this.owner = owner;
    }

    public bool IsOver { get; private set; }

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        running.Remove(this);
        if (!isStepping) End();             // an iterator cannot be left from within: then Step does it
    }

    public TaskAwaiter GetAwaiter() => (IsOver ? Task.CompletedTask : (ended ??= new()).Task).GetAwaiter();

    internal void Start()
    {
        running.Add(this);
        Step();
    }

    internal static void StepAll() => running.ForEach(static routine => routine.Step());

    void Step()
    {
        if (lastFrame == Clock.Frame || wait is { IsOver: false }) return;
        lastFrame = Clock.Frame;
        isStepping = true;
        try
        {
            while (!IsOver && MoveOn()) { }
        }
        catch (Exception error)
        {
            Log.Exception(owner, error);
            Stop();
        }
        isStepping = false;
        if (IsOver) End();
    }

    /// <summary>Runs up to the next yield; false when there is something to wait for.</summary>
    bool MoveOn()
    {
        var current = steps.Peek();
        if (!current.MoveNext())
        {
            steps.Pop();
            if (steps.Count == 0) Stop();
            return true;
        }
        if (current.Current is IEnumerator inner)
        {
            steps.Push(inner);
            return true;
        }
        wait = current.Current switch
        {
            null => null,
            IWait one => one,
            Task task => new Until(() => task.IsCompleted),
            var other => throw new InvalidOperationException($"a routine cannot wait for a {other.GetType().Name}"),
        };
        return false;
    }

    /// <summary>Runs the <c>finally</c> blocks of unfinished steps, innermost first, and releases who waits.</summary>
    void End()
    {
        while (steps.TryPop(out var step)) (step as IDisposable)?.Dispose();
        ended?.TrySetResult();
    }
}
