using Engine;

namespace Framework;

/// <summary>
/// Makes a UI object focusable and forwards select, submit, move and other input to the handlers on that object. A
/// pointer focuses the element by hovering and submits it by clicking. World objects use
/// <see cref="NavigatableElement3D"/>.
/// </summary>
public class NavigatableElement : NavigatableBase, ISelectHandler, IHoverHandler, IClickHandler
{
    /// <summary>Whether the focus indicator is drawn around the element while it has the focus.</summary>
    public bool showOutline = true;

    /// <summary>
    /// An optional UI object whose rectangle replaces the focusable element's own, for directional navigation and for
    /// the focus indicator.
    /// </summary>
    public UIObject? viewportRectProvider;

    /// <summary>
    /// Whether a UI control ignores every submit (click or confirm press) after the first, until it is disabled and
    /// enabled again.
    /// </summary>
    public bool submitOnce;

    /// <summary>
    /// Whether a press that follows shortly upon another does nothing if the focus has only just come to the element by
    /// itself. For what cannot be taken back, such as an answer.
    /// </summary>
    public bool ignoresRepeatedSubmit;

    /// <summary>
    /// Whether left and right change the control's value, as on a slider, instead of moving the focus.
    /// </summary>
    public bool consumesHorizontalMoves;

    public bool onlySubmitOnLeftClick = true;
    public InputActionInfo onSubmit = new();
    public InputActionInfo onInspect = new() { Active = false };
    public InputActionInfo onVariableAction = new() { Active = false };

    /// <summary>
    /// The navigation strategy that picks the next UI focus after this element was clicked or confirmed.
    /// </summary>
    public NavigationBehavior? submitBehavior;

    /// <summary>
    /// The navigation strategy that picks the next UI focus after this element handled the extra input button, whose
    /// meaning depends on the context.
    /// </summary>
    public NavigationBehavior? variableActionBehavior;

    TooltipCycle? tooltipCycle;
    Refusal? refusal;
    bool isSubmitted;
    long selectionFrame = -1;

    /// <summary>Raised with the element each time one gains the focus.</summary>
    public static event Action<NavigatableElement>? onNavigatableSelected;

    /// <summary>
    /// Raised with the words that the on-screen control hints show for the focused UI element's buttons, or with null
    /// when the element loses the focus.
    /// </summary>
    public static event Action<NavigatableInteractionInfo?>? OnInteractionInfoChanged;

    /// <summary>
    /// The words that the on-screen control hints show beside each button glyph while this UI element has the focus.
    /// </summary>
    public NavigatableInteractionInfo? InteractionInfo
    {
        get;
        set
        {
            field = value;
            if (Selected) OnInteractionInfoChanged?.Invoke(value);
        }
    }

    /// <summary>Whether the pointer is over the element or one of its children.</summary>
    public bool IsPointerOver { get; private set; }

    /// <summary>
    /// Whether a pointer is in use and has left the element, which then only seems to have the focus.
    /// </summary>
    public bool DeselectedByMouse => ControllerManager.IsUsingPointer && !IsPointerOver;

    /// <summary>Whether the element gained the focus in the current frame.</summary>
    public bool JustSelected => selectionFrame == Clock.Frame;

    /// <summary>Whether any part of a focusable element's rectangle is on the screen.</summary>
    public bool IsOnScreen => GetViewportRect().Overlaps(ViewportBounds.FullViewport);

    protected override bool IsReachable => base.IsReachable && !ModalStack.IsBlocked(Object);

    /// <summary>
    /// Returns a focusable element's rectangle on screen, from (0, 0) at the bottom left to (1, 1) at the top right.
    /// </summary>
    public override Rectangle GetViewportRect() => (viewportRectProvider ?? (UIObject)Object).GetViewportBounds();

    public override void SetSelected()
    {
        nextElement = this;
        if (currentElement != this) currentElement.Alive?.Deselect();
        if (currentElement != this || !Selected) SendSelect();
        nextElement = null;
    }

    /// <summary>
    /// Submits the element: runs its submit handlers and submit strategy. A greyed-out control only refuses.
    /// </summary>
    /// <param name="ignoreMouse">True to submit even when the pointer is elsewhere, as a hotkey does.</param>
    public void HandleSubmitInput(bool ignoreMouse = false)
    {
        bool isSpent = submitOnce && isSubmitted;
        if (!onSubmit.Active || isSpent || DeselectedByMouse && !ignoreMouse) return;
        if (TooltipManager.IsTooltipBlockingTouch) return;

        if (Object is UIObject { IsInteractable: false } control)
        {
            refusal ??= new(control);
            refusal.Play();
            return;
        }

        isSubmitted = true;
        Object.Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());
        onSubmit.Invoke();
        Navigate(submitBehavior);
    }

    /// <summary>
    /// Handles a press of the context-dependent extra input button on a UI element, if the element accepts it: runs its
    /// handlers and lets its navigation strategy move the focus.
    /// </summary>
    public void HandleVariableActionInput()
    {
        if (!onVariableAction.Active) return;

        Object.Dispatch<IVariableAction>(static handler => handler.OnVariableAction());
        onVariableAction.Invoke();
        Navigate(variableActionBehavior);
    }

    /// <summary>
    /// Runs a focusable UI element's handlers for the inspect button, if it accepts that button. Focus navigation does
    /// not route the button here: a screen that wants that calls this method itself.
    /// </summary>
    public void HandleInspectInput()
    {
        if (!onInspect.Active) return;

        Object.Dispatch<IInspectAction>(static handler => handler.OnInspect());
        onInspect.Invoke();
        HandleTooltips();
    }

    /// <summary>Opens the next enabled tooltip at or below the element, or closes the last one.</summary>
    public void HandleTooltips() => StepTooltips(includeInactive: false);

    /// <summary>Opens the next tooltip at or below the element, enabled or not, or closes the last one.</summary>
    public void HandleTooltipsIgnoreEnabled() => StepTooltips(includeInactive: true);

    /// <summary>Does what <see cref="HandleTooltipsIgnoreEnabled"/> does, but only while a gamepad is in use.</summary>
    public void HandleTooltipsIncludeInactiveGPOnly()
    {
        if (ControllerManager.IsGamePad) HandleTooltipsIgnoreEnabled();
    }

    /// <summary>
    /// Removes a UI element's focus highlight. It stays the current element of focus navigation until another is
    /// selected.
    /// </summary>
    internal void Deselect(PointerEvent? e = null) => Object.Dispatch<ISelectHandler>(handler => handler.OnDeselect(e));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        available.Add(this);
        isSubmitted = false;
    }

    protected override void OnDisabled()
    {
        if (Selected) LoseFocus();
        base.OnDisabled();
        available.Remove(this);
        IsPointerOver = false;
    }

    protected override void OnDestroyed()
    {
        FocusHistory.Remove(this);
        foreach (var group in availableGroups) group.Forget(this);
    }

    protected override bool ConsumesMove(MoveDirection direction) =>
        consumesHorizontalMoves && direction is (MoveDirection.Left or MoveDirection.Right);

    void ISelectHandler.OnSelect(PointerEvent? e)
    {
        if (currentElement == this && Selected) return;

        selectionFrame = Clock.Frame;
        Selected = true;
        if (currentElement != this)
        {
            previousElement = currentElement;
            currentElement = this;
        }

        FocusHistory.Add(this);
        parent?.OnMemberSelected();
        RaiseSelected();
        onNavigatableSelected?.Invoke(this);
        OnInteractionInfoChanged?.Invoke(InteractionInfo);
        Navigate(selectBehaviour);
    }

    void ISelectHandler.OnDeselect(PointerEvent? e) => LoseFocus();

    void IHoverHandler.OnPointerEnter(PointerEvent e)
    {
        IsPointerOver = true;
        if (FindInnermost(e) == this) SelectByHover();
    }

    void IHoverHandler.OnPointerExit(PointerEvent e)
    {
        IsPointerOver = false;
        if (!Selected || !ControllerManager.IsUsingPointer) return;

        Deselect(e);
        if (FindInnermost(e) is { IsPointerOver: true } enclosing) enclosing.SelectByHover();
    }

    void IClickHandler.OnPointerClick(PointerEvent e)
    {
        if (onlySubmitOnLeftClick && e.Button is not PointerButton.Left) return;
        if (IsNavigatableInParent && !ViewDraggingInteractionManager.IsDraggingView) HandleSubmitInput();
    }

    /// <summary>
    /// Returns the innermost focusable element under the pointer: for a button in a list row, the button.
    /// </summary>
    static NavigatableElement? FindInnermost(PointerEvent e) => e.Target.Alive?.GetInParents<NavigatableElement>();

    void LoseFocus()
    {
        Selected = false;
        tooltipCycle?.Reset();
        RaiseDeselected();
        OnInteractionInfoChanged?.Invoke(null);
        parent?.OnMemberDeselected();
    }

    void StepTooltips(bool includeInactive)
    {
        tooltipCycle ??= new(Object);
        tooltipCycle.Step(includeInactive);
    }

    void SelectByHover()
    {
        if (ControllerManager.IsUsingPointer && IsNavigatableInParent) SetSelected();
    }

    void SendSelect() => Object.Dispatch<ISelectHandler>(static handler => handler.OnSelect(null));
}
