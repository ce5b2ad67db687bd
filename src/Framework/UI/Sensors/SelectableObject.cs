using Engine;

namespace Framework;

/// <summary>
/// Raises callbacks when its object is selected, deselected or submitted by any device. Selects and submits during a
/// camera drag are ignored.
/// </summary>
public sealed class SelectableObject : Component, ISelectHandler, ISubmitHandler, IContentComponent
{
    public bool interactable = true;
    public Action? onClick, onSelect, onDeselect;

    /// <summary>Raised with each selectable object that the player clicks, wherever it is.</summary>
    public static event Action<SelectableObject>? onAnyClick;

    bool CanInteract => interactable && !ViewDraggingInteractionManager.IsDraggingView;

    void ISelectHandler.OnSelect(PointerEvent? e)
    {
        if (CanInteract) onSelect.InvokeSafely(this);
    }

    void ISelectHandler.OnDeselect(PointerEvent? e) => onDeselect.InvokeSafely(this);

    void ISubmitHandler.OnSubmit()
    {
        if (!CanInteract) return;

        onClick.InvokeSafely(this);
        onAnyClick.InvokeSafely(this, this);
    }
}
