namespace Engine;

/// <summary>The visual state of a UI control.</summary>
public enum ControlState { Normal, Hover, Pressed, Disabled }

/// <summary>
/// Base class of interactive UI elements. Tracks whether the control is hovered, pressed, selected or disabled;
/// subclasses decide what each state looks like.
/// </summary>
public abstract class Control : UIObject, IHoverHandler, IPressHandler, ISelectHandler
{
    bool isHovered, isPressed, isSelected;

    protected Control(string name = "") : base(name) => IsHitTarget = true;

    /// <summary>The control's current visual state. A selected control counts as hovered.</summary>
    public ControlState State { get; private set; }

    /// <summary>Called when the control's visual state changes, and when the control becomes active.</summary>
    protected virtual void OnStateChanged() { }

    /// <summary>Called when the left pointer button goes down on the control while it is interactable.</summary>
    protected virtual void OnPointerDown(PointerEvent e) { }

    protected virtual void OnDeselected() { }

    void IHoverHandler.OnPointerEnter(PointerEvent e) => SetFlag(ref isHovered, true);
    void IHoverHandler.OnPointerExit(PointerEvent e) => SetFlag(ref isHovered, false);
    void IPressHandler.OnPointerUp(PointerEvent e) => SetFlag(ref isPressed, false);

    void IPressHandler.OnPointerDown(PointerEvent e)
    {
        if (e.Button != PointerButton.Left || !IsInteractable) return;
        SetFlag(ref isPressed, true);
        OnPointerDown(e);
    }

    void ISelectHandler.OnSelect(PointerEvent? e) => SetFlag(ref isSelected, true);

    void ISelectHandler.OnDeselect(PointerEvent? e)
    {
        SetFlag(ref isSelected, false);
        OnDeselected();
    }

    private protected override void OnInteractableChanged() => RefreshState();

    private protected override void OnActiveChanged()
    {
        isHovered = false;
        isPressed = false;
        isSelected = false;
        State = ComputeState();
        if (IsActiveInWorld) OnStateChanged();
    }

    void SetFlag(ref bool flag, bool value)
    {
        flag = value;
        RefreshState();
    }

    void RefreshState()
    {
        var newState = ComputeState();
        if (newState == State) return;

        State = newState;
        OnStateChanged();
    }

    ControlState ComputeState()
    {
        if (!IsInteractable) return ControlState.Disabled;
        if (isPressed) return ControlState.Pressed;
        return isHovered || isSelected ? ControlState.Hover : ControlState.Normal;
    }
}
