using Engine;

namespace Game;

/// <summary>
/// Lets the focus come to an object, and hands on what the player then does: whatever on the object answers to being selected,
/// submitted, moved, inspected and so on is told. The pointer gives the focus by hovering, and submits with a click.
/// </summary>
public sealed class NavigatableElement : NavigatableBase, ISelectHandler, IHoverHandler, IClickHandler
{
    /// <summary>The photo corners are drawn around it, or around another element in its place.</summary>
    public bool showOutline = true;
    public UIObject? viewportRectProvider;

    /// <summary>The second time it does nothing, until it is switched off and on again.</summary>
    public bool submitOnce;

    /// <summary>Left and right change something here. They do not lead away.</summary>
    public bool consumesHorizontalMoves;

    public bool onlySubmitOnLeftClick = true;
    public InputActionInfo onSubmit = new(), onInspect = new() { Active = false }, onVariableAction = new() { Active = false };
    public NavigationBehavior? submitBehavior, variableActionBehavior;

    bool isPointerOver, isSubmitted;
    long selectionFrame = -1;

    public static event Action<NavigatableElement>? onNavigatableSelected;

    /// <summary>With what the buttons do now, or nothing when the focus has left.</summary>
    public static event Action<NavigatableInteractionInfo?>? OnInteractionInfoChanged;

    public NavigatableInteractionInfo? InteractionInfo
    {
        get;
        set
        {
            field = value;
            if (Selected) OnInteractionInfoChanged?.Invoke(value);
        }
    }

    /// <summary>In this very frame.</summary>
    public bool JustSelected => selectionFrame == Clock.Frame;

    /// <summary>What it takes up on the screen, as <see cref="ViewportBounds"/> measures it.</summary>
    public Rectangle GetViewportRect() => (viewportRectProvider ?? (UIObject)Object).GetViewportBounds();

    public override void SetSelected()
    {
        nextElement = this;
        if (currentElement != this) currentElement.Alive?.Deselect();
        if (currentElement != this || !Selected) Object.Dispatch<ISelectHandler>(static handler => handler.OnSelect(null));
        nextElement = null;
    }

    /// <param name="ignoreMouse">True for what reaches this wherever the pointer is.</param>
    public void HandleSubmitInput(bool ignoreMouse = false)
    {
        if (!onSubmit.Active || submitOnce && isSubmitted || ControllerManager.IsUsingPointer && !ignoreMouse && !isPointerOver) return;
        if (Object is UIObject { IsInteractable: false })
        {
            InterfaceSounds.Play("sound_Denied");
            return;
        }
        isSubmitted = true;
        Object.Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());
        onSubmit.Invoke();
        Follow(submitBehavior);
    }

    public void HandleVariableActionInput()
    {
        if (!onVariableAction.Active) return;
        Object.Dispatch<IVariableAction>(static handler => handler.OnVariableAction());
        onVariableAction.Invoke();
        Follow(variableActionBehavior);
    }

    public void HandleInspectInput()
    {
        if (!onInspect.Active) return;
        Object.Dispatch<IInspectAction>(static handler => handler.OnInspect());
        onInspect.Invoke();
    }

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
        isPointerOver = false;
    }

    protected override bool ConsumesMove(MoveDirection direction) => consumesHorizontalMoves && direction is (MoveDirection.Left or MoveDirection.Right);

    void ISelectHandler.OnSelect(PointerEvent? e)
    {
        if (currentElement == this && Selected) return;
        (selectionFrame, Selected) = (Clock.Frame, true);
        if (currentElement != this) (previousElement, currentElement) = (currentElement, this);
        parent?.OnMemberSelected();
        onSelected?.Invoke();
        onNavigatableSelected?.Invoke(this);
        OnInteractionInfoChanged?.Invoke(InteractionInfo);
        Follow(selectBehaviour);
    }

    void ISelectHandler.OnDeselect(PointerEvent? e) => LoseFocus();

    void IHoverHandler.OnPointerEnter(PointerEvent e)
    {
        isPointerOver = true;
        if (Innermost(e) == this) Hover();
    }

    void IHoverHandler.OnPointerExit(PointerEvent e)
    {
        isPointerOver = false;
        if (!Selected || !ControllerManager.IsUsingPointer) return;
        Deselect(e);
        if (Innermost(e) is { isPointerOver: true } around) around.Hover();
    }

    void IClickHandler.OnPointerClick(PointerEvent e)
    {
        bool isMeant = e.Button is PointerButton.Left || !onlySubmitOnLeftClick;
        if (isMeant && IsNavigatableInParent && !ViewDraggingInteractionManager.IsDraggingView) HandleSubmitInput();
    }

    /// <summary>A button in a row: only the button means the pointer.</summary>
    static NavigatableElement? Innermost(PointerEvent e) => e.Target.Alive?.GetInParents<NavigatableElement>();

    void LoseFocus()
    {
        Selected = false;
        onDeselected?.Invoke();
        OnInteractionInfoChanged?.Invoke(null);
        parent?.OnMemberDeselected();
    }

    void Hover()
    {
        if (ControllerManager.IsUsingPointer && IsNavigatableInParent) SetSelected();
    }

    void Deselect(PointerEvent? e = null) => Object.Dispatch<ISelectHandler>(handler => handler.OnDeselect(e));
}
