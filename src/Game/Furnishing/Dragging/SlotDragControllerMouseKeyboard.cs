using System.Numerics;
using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// Lets the mouse or a finger drag the item of the source on the same object: by holding the button, or with one click
/// to pick the item up and another to put it down. The right button puts it back.
/// </summary>
public sealed class SlotDragControllerMouseKeyboard()
    : DeviceSpecificController(RealControllerType.KeyboardAndMouse | RealControllerType.Touch),
      IDragHandler, IClickHandler
{
    IDraggableSource _source = null!;
    bool _hasSetupChecks, _isDraggingWithClick;
    long pickUpFrame;

    bool IsDraggingOwnItem => IDraggableSource.isDragging && IDraggableSource.currentSource == _source;

    /// <summary>Whether the pointer is over a button or the like, which gets a press instead of the item in hand.</summary>
    static bool IsOverControl =>
        PointerEvents.Hovered.Alive?.GetInParents<Control>() is not (null or EquipableItemUISlot);

    /// <summary>Returns the slot under the pointer, or null.</summary>
    public static IDragTarget? GetTarget() =>
        NavigatableBase.currentElement.Alive is { DeselectedByMouse: false } element
            ? element.Object.Get<IDragTarget>()
            : null;

    void IDragHandler.OnBeginDrag(PointerEvent e)
    {
        // A finger that moves sideways over a card scrolls the item list.
        bool isSwipe = ControllerManager.IsTouch && _source is not IDragTarget
            && MathF.Abs(e.Delta.X) > MathF.Abs(e.Delta.Y);
        if (e.Button is PointerButton.Left && !IDraggableSource.isDragging && !isSwipe) BeginDragging(withClick: false);
    }

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (e.Button is PointerButton.Left) MoveTo(e.Position);
    }

    void IDragHandler.OnEndDrag(PointerEvent e)
    {
        if (e.Button is PointerButton.Left) StopDragging(GetTarget());
    }

    void IClickHandler.OnPointerClick(PointerEvent e)
    {
        if (ControllerManager.IsTouch && TooltipManager.Instance!.IsShowingTooltip()) return;

        if (e.Button is PointerButton.Left) ClickLeft();
        else if (e.Button is PointerButton.Right) ClickRight();
    }

    protected override void OnCreated()
    {
        _source = Object.Get<IDraggableSource>()!;
        base.OnCreated();
    }

    protected override void OnUpdate()
    {
        // A key or another slot may have put the item back.
        if (_hasSetupChecks && !IsDraggingOwnItem) LetGo();

        // What the keyboard has picked up goes over to the mouse as soon as the player moves that.
        if (IsDraggingOwnItem && !_hasSetupChecks && ControllerManager.IsUsingPointer) TakeInHand(withClick: true);

        // In a click that is shorter than a frame, the press that picked the item up would also put it down.
        if (!_isDraggingWithClick || !IsDraggingOwnItem || Clock.Frame == pickUpFrame) return;

        MoveTo(Pointer.Position);
        var player = InputPlayer.Instance!;
        bool hasPressed = player[LeftClick].WentDown || Touches.Count > 0 && Touches.Get(0).Phase is TouchPhase.Began;

        // A slot that is clicked takes the item by itself.
        if (GetTarget() is not null || !ModalStack.AcceptsInput(Object)) return;
        if (hasPressed && (IsOverControl || PointerEvents.IsMisclick)) return;

        if (hasPressed) StopDragging(null);
        else if (player[RightClick].WentDown) StopDragging(_source as IDragTarget);
    }

    protected override void OnDisabled() => ApplyEdgeCaseChecks();

    void ClickLeft()
    {
        if (!IDraggableSource.isDragging) BeginDragging(withClick: true);
        else if (_source is IDragTarget slot) IDraggableSource.currentSource!.StopDragging(new(slot, FromClick: true));
    }

    void ClickRight()
    {
        if (IDraggableSource.isDragging) IDraggableSource.currentSource!.StopDraggingThis();
        else _source.TakeOut();
    }

    void BeginDragging(bool withClick)
    {
        if (_source.myItem is null) return;

        TakeInHand(withClick);
        _source.BeginDragging();

        // A fast pointer is already over a slot, which could not take the focus until now.
        if (PointerEvents.Hovered?.Get<NavigatableElement>() is { IsNavigatableInParent: true, Selected: false } slot)
            slot.SetSelected();
    }

    void TakeInHand(bool withClick)
    {
        _isDraggingWithClick = withClick;
        pickUpFrame = Clock.Frame;
        MoveTo(Pointer.Position);
        SetupEdgeCaseChecks();
    }

    void StopDragging(IDragTarget? target)
    {
        if (!IsDraggingOwnItem) return;

        _source.StopDragging(new(target, FromClick: false));
        LetGo();
    }

    void LetGo()
    {
        DisposeEdgeCaseChecks();
        _isDraggingWithClick = false;
    }

    void MoveTo(Vector2 pixel) => _source.OnDrag(new(new(pixel, 0)));

    void SetupEdgeCaseChecks()
    {
        if (_hasSetupChecks) return;

        _hasSetupChecks = true;
        Window.OnFocusChanged += ApplicationOnfocusChanged;
    }

    void DisposeEdgeCaseChecks()
    {
        _hasSetupChecks = false;
        Window.OnFocusChanged -= ApplicationOnfocusChanged;
    }

    void ApplicationOnfocusChanged(bool hasFocus)
    {
        if (!hasFocus) ApplyEdgeCaseChecks();
    }

    /// <summary>Puts the item back if the drag can no longer be finished by the pointer.</summary>
    void ApplyEdgeCaseChecks()
    {
        if (!_hasSetupChecks) return;

        DisposeEdgeCaseChecks();
        if (!IsDraggingOwnItem) return;

        _source.StopDraggingThis();
        _source.Deselect();
    }
}
