namespace Engine;

/// <summary>
/// A yield instruction: a condition that a coroutine waits for with <c>yield return</c>, or a task with <c>await</c>.
/// A coroutine first checks it in the next frame; a task continues at once if it already holds.
/// </summary>
public interface IWait
{
    bool IsDone { get; }
}
