namespace Engine;

// What components, and interface elements themselves, can answer to. Events of the pointer go to the nearest one at or
// above what was hit; the others to the object that has the focus.

public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent e);
    void OnPointerExit(PointerEvent e);
}

public interface IPressHandler
{
    void OnPointerDown(PointerEvent e);

    /// <summary>Wherever the pointer is by then.</summary>
    void OnPointerUp(PointerEvent e);
}

/// <summary>Pressed and released over the same thing, without dragging it.</summary>
public interface IClickHandler { void OnPointerClick(PointerEvent e); }

public interface IDragHandler
{
    void OnBeginDrag(PointerEvent e) { }
    void OnDrag(PointerEvent e);
    void OnEndDrag(PointerEvent e) { }
}

public interface IScrollHandler { void OnScroll(PointerEvent e); }

public interface ISelectHandler
{
    void OnSelect(PointerEvent? e);
    void OnDeselect(PointerEvent? e) { }
}

/// <summary>Chosen, with whatever device. A click with the left button comes here where nobody handles clicks.</summary>
public interface ISubmitHandler { void OnSubmit(); }

public interface ICancelHandler { void OnCancel(); }
public interface IMoveAction { void OnMove(MoveEvent e); }
public interface IInspectAction { void OnInspect(); }
public interface IVariableAction { void OnVariableAction(); }

public static class EventDispatch
{
    /// <summary>Calls all that can answer on this object: itself first, then its enabled components in their order.</summary>
    /// <returns>False when there is none.</returns>
    public static bool Dispatch<T>(this SceneObject target, Action<T> call, bool includeDisabled = false) where T : class
    {
        bool isHeard = false;
        if (target is T self && (includeDisabled || target.IsActiveInWorld)) Call(self);
        foreach (var component in target.Components.ToArray())
            if (component is T handler && (includeDisabled || component.IsRunning)) Call(handler);
        return isHeard;

        void Call(T handler)
        {
            isHeard = true;
            if (target.IsDestroyed) return;
            try { call(handler); }
            catch (Exception error) { Log.Exception(handler, error); }
        }
    }

    public static bool HasHandler<T>(this SceneObject target) where T : class
    {
        if (target is T) return target.IsActiveInWorld;
        for (int i = 0; i < target.Components.Count; i++)
            if (target.Components[i] is T && target.Components[i].IsRunning) return true;
        return false;
    }
}
