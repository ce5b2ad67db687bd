using System.Collections;
using Engine;

namespace Game;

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

    /// <summary>Calls an action after a delay in scaled seconds, which stand still while the game is paused.</summary>
    public static Coroutine DoAfter(this Component component, float seconds, Action action) =>
        component.DoAfter(new Seconds(seconds), action);

    /// <summary>Calls an action after a delay in unscaled seconds, which go on while the game is paused.</summary>
    public static Coroutine DoAfterRealtime(this Component component, float seconds, Action action) =>
        component.DoAfter(new RealSeconds(seconds), action);
}
