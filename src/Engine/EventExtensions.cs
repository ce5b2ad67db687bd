namespace Engine;

/// <summary>
/// Calls all listeners of an event, whatever one of them does: the log then names the owner. Those that belong to something
/// destroyed are passed over.
/// </summary>
public static class EventExtensions
{
    public static void InvokeSafely(this Action? listeners, object owner)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (listener.Target is IDestroyable { IsDestroyed: true }) continue;
            try { listener(); }
            catch (Exception error) { Log.Exception(owner, error); }
        }
    }

    public static void InvokeSafely<T>(this Action<T>? listeners, T value, object owner)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (listener.Target is IDestroyable { IsDestroyed: true }) continue;
            try { listener(value); }
            catch (Exception error) { Log.Exception(owner, error); }
        }
    }
}
