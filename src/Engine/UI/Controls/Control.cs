namespace Engine;

public enum ControlState { Normal, Hover, Pressed, Disabled }

/// <summary>
/// Something the player can act upon, with any device. It knows what is being done to it; what that looks like is up to
/// whoever derives from it.
/// </summary>
public abstract class Control : UIObject, IHoverHandler, IPressHandler, ISelectHandler
{
    bool isUnderPointer, isHeld, isSelected;

    protected Control(string name = "") : base(name) => IsHitTarget = true;

    /// <summary>A selected control looks as if the pointer were over it.</summary>
    public ControlState State { get; private set; }

    /// <summary>Also when the control comes onto the screen.</summary>
    protected virtual void OnStateChanged() { }

    protected virtual void OnPointerDown(PointerEvent e) { }
    protected virtual void OnDeselected() { }

    void IHoverHandler.OnPointerEnter(PointerEvent e) => Change(ref isUnderPointer, true);
    void IHoverHandler.OnPointerExit(PointerEvent e) => Change(ref isUnderPointer, false);
    void IPressHandler.OnPointerUp(PointerEvent e) => Change(ref isHeld, false);

    void IPressHandler.OnPointerDown(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !IsInteractable) return;
        Change(ref isHeld, true);
        OnPointerDown(e);
    }

    void ISelectHandler.OnSelect(PointerEvent? e) => Change(ref isSelected, true);

    void ISelectHandler.OnDeselect(PointerEvent? e)
    {
        Change(ref isSelected, false);
        OnDeselected();
    }

    private protected override void OnInteractableChanged() => RefreshState();

    private protected override void OnActiveChanged()
    {
        isUnderPointer = isHeld = isSelected = false;
        State = FindState();
        if (IsActiveInWorld) OnStateChanged();
    }

    void Change(ref bool flag, bool value)
    {
        flag = value;
        RefreshState();
    }

    void RefreshState()
    {
        if (FindState() is var next && next == State) return;
        State = next;
        OnStateChanged();
    }

    ControlState FindState() =>
        !IsInteractable ? ControlState.Disabled
        : isHeld ? ControlState.Pressed
        : isUnderPointer || isSelected ? ControlState.Hover : ControlState.Normal;
}
