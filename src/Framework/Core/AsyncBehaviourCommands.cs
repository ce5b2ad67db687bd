using System.Collections;
using Engine;

namespace Framework;

/// <summary>Delayed calls that run as coroutines of a component, and are cancelled with its other coroutines.</summary>
public static class AsyncBehaviourCommands
{
    /// <summary>Calls an action when a wait has finished, or in the next frame if there is none.</summary>
    public static Coroutine DoAfter(this Component component, IWait? wait, Action action)
    {
        return component.StartCoroutine(WaitThenCall());

        IEnumerator WaitThenCall()
        {
            yield return wait;
            action();
        }
    }

    /// <summary>Calls an action when a task has completed, also if it has failed.</summary>
    public static Coroutine DoAfter(this Component component, Task task, Action action) =>
        component.DoAfter(new Until(() => task.IsCompleted), action);

    /// <summary>
    /// Calls an action with the result of a task when it has completed. If the task has failed, its error is logged
    /// instead.
    /// </summary>
    public static Coroutine DoAfter<T>(this Component component, Task<T> task, Action<T> action) =>
        component.DoAfter((Task)task, () => action(task.GetAwaiter().GetResult()));

    /// <summary>Runs an iterator as a coroutine to its end and then calls an action.</summary>
    public static Coroutine DoAfter(this Component component, IEnumerator iterator, Action action) =>
        component.DoAfter(component.StartCoroutine(iterator), action);

    /// <summary>Calls an action after a delay in scaled seconds, which stand still while the game is paused.</summary>
    public static Coroutine DoAfter(this Component component, float seconds, Action action) =>
        component.DoAfter(new Seconds(seconds), action);

    /// <summary>Calls an action after a delay in unscaled seconds, which go on while the game is paused.</summary>
    public static Coroutine DoAfterRealtime(this Component component, float seconds, Action action) =>
        component.DoAfter(new RealSeconds(seconds), action);
}
