namespace Engine;

/// <summary>Delivers UI events to the handlers on a scene object.</summary>
public static class EventDispatch
{
    /// <summary>
    /// Calls every handler of type T on an object: the object itself first, then its enabled components in order. An
    /// exception in one handler is logged and does not stop the others.
    /// </summary>
    /// <returns>False when the object has no such handler.</returns>
    public static bool Dispatch<T>(this SceneObject target, Action<T> call, bool includeDisabled = false)
        where T : class
    {
        bool hasHandler = false;
        if (target is T self && (includeDisabled || target.IsActiveInWorld)) Call(self);
        foreach (var component in target.Components.ToArray())
        {
            if (component is T handler && (includeDisabled || component.IsRunning)) Call(handler);
        }
        return hasHandler;

        void Call(T handler)
        {
            hasHandler = true;
            if (target.IsDestroyed) return;

            try
            {
                call(handler);
            }
            catch (Exception error)
            {
                Log.Exception(handler, error);
            }
        }
    }

    /// <summary>Returns whether an active object, or one of its enabled components, is a handler of type T.</summary>
    public static bool HasHandler<T>(this SceneObject target) where T : class
    {
        if (target is T) return target.IsActiveInWorld;

        for (int i = 0; i < target.Components.Count; i++)
        {
            if (target.Components[i] is T && target.Components[i].IsRunning) return true;
        }
        return false;
    }
}
