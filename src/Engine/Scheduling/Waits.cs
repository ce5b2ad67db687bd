using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>
/// Something to wait for, in a routine with <c>yield return</c>, in a task with <c>await</c>. A routine asks it once a frame,
/// first in the next one; a task goes on at once when it is over already.
/// </summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>Game time: stands still while the game is paused.</summary>
public sealed class Seconds(float seconds) : IWait
{
    readonly double end = Clock.Time + seconds;
    public bool IsDone => Clock.Time >= end;
}

/// <summary>Real time: goes on while the game is paused.</summary>
public sealed class RealSeconds(float seconds) : IWait
{
    readonly double end = Clock.UnscaledTime + seconds;
    public bool IsDone => Clock.UnscaledTime >= end;
}

public sealed class Frames(int count) : IWait
{
    readonly long end = Clock.Frame + count;
    public bool IsDone => Clock.Frame >= end;
}

/// <summary>After everything has been drawn, before it is shown.</summary>
public sealed class EndOfFrame : IWait
{
    public bool IsDone => Frame.IsEndOfFrame;
}

public sealed class Until(Func<bool> condition) : IWait
{
    public bool IsDone => condition();
}

/// <summary>Lets tasks await whatever a routine can wait for. They go on in the frame in which it ends.</summary>
public static class WaitAwaiters
{
    static readonly IterationSafeList<Awaiter> awaiters = new();

    public static Awaiter GetAwaiter(this IWait wait) => new(wait);

    internal static void ResumeAll() => awaiters.ForEach(static awaiter => awaiter.Release());

    public sealed class Awaiter(IWait wait) : INotifyCompletion
    {
        ListHandle<Awaiter>? seat;
        Action? goOn;
        ExceptionDispatchInfo? failure;

        public bool IsCompleted => wait.IsDone;
        public void GetResult() => failure?.Throw();

        public void OnCompleted(Action continuation)
        {
            goOn = continuation;
            seat = awaiters.Add(this);
        }

        internal void Release()
        {
            try
            {
                if (!wait.IsDone) return;
            }
            catch (Exception error) { failure = ExceptionDispatchInfo.Capture(error); }
            seat!.Remove();
            goOn!();
        }
    }
}
