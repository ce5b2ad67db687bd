using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>Lets async methods await any <see cref="IWait"/>. They resume in the frame in which it ends.</summary>
public static class WaitAwaiters
{
    static readonly IterationSafeList<Awaiter> pending = new();

    public static Awaiter GetAwaiter(this IWait wait) => new(wait);

    /// <summary>Resumes all async methods whose wait is over.</summary>
    internal static void ResumeAll() => pending.ForEach(static awaiter => awaiter.ResumeIfDone());

    /// <summary>
    /// The awaiter that lets an async method await a coroutine yield instruction. If polling the instruction throws,
    /// the method gets the exception.
    /// </summary>
    public sealed class Awaiter(IWait wait) : INotifyCompletion
    {
        ListHandle<Awaiter>? handle;
        Action? resume;
        ExceptionDispatchInfo? failure;

        public bool IsCompleted => wait.IsDone;

        public void GetResult() => failure?.Throw();

        public void OnCompleted(Action continuation)
        {
            resume = continuation;
            handle = pending.Add(this);
        }

        internal void ResumeIfDone()
        {
            try
            {
                if (!wait.IsDone) return;
            }
            catch (Exception error)
            {
                failure = ExceptionDispatchInfo.Capture(error);
            }

            handle!.Remove();
            resume!();
        }
    }
}
