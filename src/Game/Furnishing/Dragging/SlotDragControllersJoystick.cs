using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the components that drag items with the gamepad, or with the keyboard alone. They act on the object
/// that has the focus.
/// </summary>
public abstract class DragControllerJoystick()
    : DeviceSpecificController(RealControllerType.Joystick | RealControllerType.KeyboardAndMouse),
      ISubmitHandler, ICancelHandler, IVariableAction
{
    static readonly Vector3 offScreen = new(-500, -500, 0);

    void ISubmitHandler.OnSubmit()
    {
        if (!ControllerManager.IsUsingPointer) Submit();
    }

    void ICancelHandler.OnCancel() => Cancel();
    void IVariableAction.OnVariableAction() => VariableAction();

    protected abstract void Submit();
    protected abstract void VariableAction();

    /// <summary>Puts the item in hand back to where it was picked up.</summary>
    protected static void Cancel()
    {
        if (IDraggableSource.isDragging) IDraggableSource.currentSource!.StopDraggingThis();
    }

    /// <summary>Picks an item up without showing it in hand: the focused slot shows it instead.</summary>
    protected static void BeginDragging(IDraggableSource source)
    {
        source.BeginDragging();
        source.OnDrag(new(offScreen));
    }
}

/// <summary>Picks up, places and removes the item of a slot with the gamepad.</summary>
public sealed class SlotDragControllerJoystick(DragTarget target) : DragControllerJoystick
{
    protected override void Submit()
    {
        if (IDraggableSource.isDragging) IDraggableSource.currentSource!.StopDragging(new(target, FromClick: false));
        else if (target.GetMyItem() is not null) BeginDragging(target);
    }

    protected override void VariableAction()
    {
        if (IDraggableSource.isDragging) Cancel();
        else ((IDraggableSource)target).TakeOut();
    }
}

/// <summary>Picks up an item of the item list with the gamepad, or takes it out of every slot.</summary>
public sealed class UISlotDragControllerJoystick(IDraggableSource target) : DragControllerJoystick
{
    /// <summary>A drag that began here ends when this toggle goes on.</summary>
    public ScriptableToggle? itembarToggle;

    bool IsDraggingOwnItem => IDraggableSource.isDragging && IDraggableSource.draggedItem == target.myItem;

    protected override void Submit()
    {
        Cancel();
        BeginDragging(target);
    }

    protected override void VariableAction() => target.TakeOut();

    protected override void OnEnabled() => itembarToggle?.onOn += CancelOwnItem;

    protected override void OnDisabled()
    {
        CancelOwnItem();
        itembarToggle?.onOn -= CancelOwnItem;
    }

    void CancelOwnItem()
    {
        if (IsDraggingOwnItem) Cancel();
    }
}
