using System.Collections;

namespace Engine;

/// <summary>
/// A coroutine: an iterator that runs over several frames on the main thread. It may yield null (wait one frame), an
/// <see cref="IWait"/>, a <see cref="Task"/>, or a nested iterator, which starts at once. Other coroutines and tasks
/// can wait for it, and resume however it ends.
/// </summary>
public sealed class Coroutine : IWait
{
    static readonly IterationSafeList<Coroutine> running = new();
    static bool hasAnyEnded;

    readonly Stack<IEnumerator> iterators = new();      // the innermost is on top
    readonly Component owner;
    ListHandle<Coroutine>? handle;
    IWait? currentWait;
    long lastResumedFrame = -1;
    bool isExecuting;

    internal Coroutine(IEnumerator iterator, Component owner)
    {
        iterators.Push(iterator);
        this.owner = owner;
    }

    /// <summary>Whether the coroutine has finished, failed or been stopped.</summary>
    public bool IsDone { get; private set; }

    bool HasRunThisFrame => lastResumedFrame == Clock.Frame;

    /// <summary>Ends the coroutine and runs its pending <c>finally</c> blocks.</summary>
    public void Stop()
    {
        if (IsDone) return;

        IsDone = true;
        hasAnyEnded = true;
        handle?.Remove();

        // An iterator cannot be disposed while it executes. In that case Resume does it after the next yield.
        if (!isExecuting) DisposeIterators();
    }

    internal void Start()
    {
        handle = running.Add(this);
        Resume();
    }

    /// <summary>
    /// Resumes every coroutine whose wait is over, at most once a frame. One that waits for another coroutine resumes
    /// in the frame in which that one ends.
    /// </summary>
    internal static void ResumeAll()
    {
        hasAnyEnded = false;
        running.ForEach(static coroutine => coroutine.ResumeIfWaitIsOver());

        while (hasAnyEnded)
        {
            hasAnyEnded = false;
            running.ForEach(static coroutine => coroutine.ResumeIfAwaitedCoroutineEnded());
        }
    }

    /// <summary>Resumes the coroutines that wait for the end of the frame, even if they already ran in it.</summary>
    internal static void ResumeAtEndOfFrame() => running.ForEach(static coroutine =>
    {
        if (coroutine.currentWait is EndOfFrame) coroutine.Resume();
    });

    void ResumeIfWaitIsOver()
    {
        if (!owner.IsRunning) Stop();           // its object was hidden again before its turn to be enabled
        else if (!HasRunThisFrame && PollWait()) Resume();
    }

    void ResumeIfAwaitedCoroutineEnded()
    {
        if (!HasRunThisFrame && currentWait is Coroutine { IsDone: true }) Resume();
    }

    /// <summary>Returns whether the coroutine's current wait is over. A wait that throws ends the coroutine.</summary>
    bool PollWait()
    {
        try
        {
            return currentWait is null || currentWait.IsDone;
        }
        catch (Exception error)
        {
            Fail(error);
            return false;
        }
    }

    void Resume()
    {
        lastResumedFrame = Clock.Frame;
        isExecuting = true;
        try
        {
            while (!IsDone && RunToNextYield()) { }
        }
        catch (Exception error)
        {
            Fail(error);
        }
        isExecuting = false;

        if (IsDone) DisposeIterators();
    }

    /// <summary>Advances the innermost iterator once. Returns false if the coroutine now has to wait.</summary>
    bool RunToNextYield()
    {
        var iterator = iterators.Peek();
        if (!iterator.MoveNext())
        {
            iterators.Pop();
            if (iterators.Count == 0) Stop();
            return true;
        }

        if (iterator.Current is IEnumerator nested)
        {
            iterators.Push(nested);
            return true;
        }

        currentWait = iterator.Current switch
        {
            null => null,
            IWait wait => wait,
            Task task => WaitFor(task),
            var other => throw new InvalidOperationException($"a coroutine cannot wait for a {other.GetType().Name}"),
        };
        return false;
    }

    // A separate method, because its caller would otherwise allocate the lambda's closure on every step.
    static Until WaitFor(Task task) => new(() => task.IsCompleted);

    void Fail(Exception error)
    {
        Log.Exception(owner, error);
        Stop();
    }

    /// <summary>Runs the <c>finally</c> blocks of the coroutine's unfinished iterators, innermost first.</summary>
    void DisposeIterators()
    {
        while (iterators.TryPop(out var iterator))
            Log.Guard(iterator, static unfinished => (unfinished as IDisposable)?.Dispose());
    }
}
