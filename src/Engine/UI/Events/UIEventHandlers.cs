namespace Engine;

// Components and UI objects implement these interfaces to receive events. Pointer events go to the nearest handler at
// or above the object that was hit, within its modal layer; all others go to the object that has the focus.

/// <summary>Receives an event when the pointer moves onto or off the object or any of its descendants.</summary>
public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent e);
    void OnPointerExit(PointerEvent e);
}

/// <summary>Receives the press of a pointer button over the object, and the release that follows.</summary>
public interface IPressHandler
{
    void OnPointerDown(PointerEvent e);

    /// <summary>Called when the pressed pointer button is released, even if the pointer has left the object.</summary>
    void OnPointerUp(PointerEvent e);
}

/// <summary>Receives clicks: a pointer button pressed and released over the object with no drag in between.</summary>
public interface IClickHandler
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>Receives the start, the movement and the end of a pointer drag that began on the object.</summary>
public interface IDragHandler
{
    void OnBeginDrag(PointerEvent e) { }
    void OnDrag(PointerEvent e);
    void OnEndDrag(PointerEvent e) { }
}

/// <summary>Receives mouse wheel movement while the pointer is over the object.</summary>
public interface IScrollHandler
{
    void OnScroll(PointerEvent e);
}

/// <summary>Receives an event when the object gains or loses the selection. The pointer data may be null.</summary>
public interface ISelectHandler
{
    void OnSelect(PointerEvent? e);
    void OnDeselect(PointerEvent? e) { }
}

/// <summary>
/// Receives the activation of the object by any device. A left click counts as a submit when the object has no
/// <see cref="IClickHandler"/>.
/// </summary>
public interface ISubmitHandler
{
    void OnSubmit();
}

/// <summary>Receives the cancel (back) button when focus navigation routes it to the object.</summary>
public interface ICancelHandler
{
    void OnCancel();
}

/// <summary>Receives every navigation step made while the object or one of its members has the focus.</summary>
public interface IMoveAction
{
    void OnMove(MoveEvent e);
}

/// <summary>Receives a request to inspect the object, such as showing its details.</summary>
public interface IInspectAction
{
    void OnInspect();
}

/// <summary>
/// A UI event handler for the context-dependent extra action button, called while its object has the focus.
/// </summary>
public interface IVariableAction
{
    void OnVariableAction();
}
