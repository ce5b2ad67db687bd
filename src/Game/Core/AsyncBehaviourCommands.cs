using System.Collections;
using Engine;

namespace Game;

/// <summary>Does something later, unless the component is switched off before that.</summary>
public static class AsyncBehaviourCommands
{
    public static Coroutine DoAfter(this Component component, IWait? wait, Action action)
    {
        return component.StartCoroutine(Steps());

        IEnumerator Steps()
        {
            yield return wait;
            action();
        }
    }

    public static Coroutine DoAfter(this Component component, float seconds, Action action) => component.DoAfter(new Seconds(seconds), action);

    /// <summary>Goes on while the game is paused.</summary>
    public static Coroutine DoAfterRealtime(this Component component, float seconds, Action action) => component.DoAfter(new RealSeconds(seconds), action);
}
