using Engine;

namespace Game;

/// <summary>Tells when its object is selected and chosen, with whatever device. Whoever drags the view across it means neither.</summary>
public sealed class SelectableObject : Component, ISelectHandler, ISubmitHandler
{
    public bool interactable = true;
    public Action? onClick, onSelect, onDeselect;

    bool IsMeant => interactable && !ViewDraggingInteractionManager.IsDraggingView;

    void ISelectHandler.OnSelect(PointerEvent? e)
    {
        if (IsMeant) onSelect.InvokeSafely(this);
    }

    void ISelectHandler.OnDeselect(PointerEvent? e) => onDeselect.InvokeSafely(this);

    void ISubmitHandler.OnSubmit()
    {
        if (IsMeant) onClick.InvokeSafely(this);
    }
}
