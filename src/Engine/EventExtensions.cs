namespace Engine;

/// <summary>Extension methods that raise events so that one failing listener cannot stop the others.</summary>
public static class EventExtensions
{
    /// <summary>Calls every listener of an event, except those of destroyed objects, and logs any exceptions.</summary>
    /// <param name="owner">What the log names as the source of an exception.</param>
    public static void InvokeSafely(this Action? listeners, object owner)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (listener.Target is IDestroyable { IsDestroyed: true }) continue;

            try
            {
                listener();
            }
            catch (Exception error)
            {
                Log.Exception(owner, error);
            }
        }
    }

    /// <inheritdoc cref="InvokeSafely(Action, object)"/>
    public static void InvokeSafely<T>(this Action<T>? listeners, T value, object owner)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (listener.Target is IDestroyable { IsDestroyed: true }) continue;

            try
            {
                listener(value);
            }
            catch (Exception error)
            {
                Log.Exception(owner, error);
            }
        }
    }

    /// <inheritdoc cref="InvokeSafely(Action, object)"/>
    public static void InvokeSafely<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second, object owner)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (listener.Target is IDestroyable { IsDestroyed: true }) continue;

            try
            {
                listener(first, second);
            }
            catch (Exception error)
            {
                Log.Exception(owner, error);
            }
        }
    }
}
