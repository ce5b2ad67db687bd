using System.Collections;

namespace Engine;

/// <summary>
/// Work spread over frames. A step may yield <c>null</c> (until the next frame), an <see cref="IWait"/>, a
/// <see cref="Task"/>, or further steps, which run in its place and cost no frame of their own. Others can wait for the
/// routine as for anything else: they go on when it has ended, whatever ended it.
/// </summary>
public sealed class Coroutine : IWait
{
    static readonly IterationSafeList<Coroutine> running = new();
    static bool hasOneEnded;

    readonly Stack<IEnumerator> steps = new();
    readonly Component owner;
    ListHandle<Coroutine>? seat;
    IWait? wait;
    long lastFrame = -1;
    bool isStepping;

    internal Coroutine(IEnumerator first, Component owner)
    {
        steps.Push(first);
        this.owner = owner;
    }

    public bool IsDone { get; private set; }

    bool HasMoved => lastFrame == Clock.Frame;

    public void Stop()
    {
        if (IsDone) return;
        IsDone = hasOneEnded = true;
        seat?.Remove();
        if (!isStepping) End();             // an iterator cannot be left from within: then Step does it
    }

    internal void Start()
    {
        seat = running.Add(this);
        Step();
    }

    /// <summary>Each of them moves at most once a frame. Who waits for one that has just ended goes on at once.</summary>
    internal static void ResumeAll()
    {
        hasOneEnded = false;
        running.ForEach(static routine => { if (!routine.HasMoved && routine.IsDue()) routine.Step(); });
        while (hasOneEnded)
        {
            hasOneEnded = false;
            running.ForEach(static routine => { if (!routine.HasMoved && routine.wait is Coroutine { IsDone: true }) routine.Step(); });
        }
    }

    /// <summary>Only those that wait for this moment, even if they have moved in this frame.</summary>
    internal static void ResumeAtEndOfFrame() => running.ForEach(static routine => { if (routine.wait is EndOfFrame) routine.Step(); });

    bool IsDue()
    {
        try { return wait is not { IsDone: false }; }
        catch (Exception error) { Fail(error); }
        return false;
    }

    void Step()
    {
        lastFrame = Clock.Frame;
        isStepping = true;
        try
        {
            while (!IsDone && MoveOn()) { }
        }
        catch (Exception error) { Fail(error); }
        isStepping = false;
        if (IsDone) End();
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
            Task task => WaitFor(task),
            var other => throw new InvalidOperationException($"a routine cannot wait for a {other.GetType().Name}"),
        };
        return false;
    }

    /// <summary>A method of its own, or every step would allocate what the lambda needs.</summary>
    static Until WaitFor(Task task) => new(() => task.IsCompleted);

    void Fail(Exception error)
    {
        Log.Exception(owner, error);
        Stop();
    }

    /// <summary>Runs the <c>finally</c> blocks of unfinished steps, innermost first.</summary>
    void End()
    {
        while (steps.TryPop(out var step)) Log.Guard(step, static it => (it as IDisposable)?.Dispose());
    }
}
