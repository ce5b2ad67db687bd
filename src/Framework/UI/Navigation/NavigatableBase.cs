using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Base class of focus navigation: a single focusable element, or a group of them. The game has one focus, which is
/// always on a <see cref="NavigatableElement"/>. Exchangeable strategies decide where it moves, except while a mouse or
/// finger is in use: then it only follows the pointer.
/// </summary>
public abstract class NavigatableBase : Component
{
    protected static readonly List<NavigatableElement> available = [];
    protected static readonly List<NavigatableGroup> availableGroups = [];
    static readonly List<NavigatableBase> focusRequests = [];

    /// <summary>
    /// An optional extra condition that must hold for a UI element or group to take the focus, evaluated on every
    /// query.
    /// </summary>
    public Func<bool>? navigatableConditional;

    public InputActionInfo onCancel = new();

    /// <summary>The strategy that picks the next focus when the player presses a direction.</summary>
    public NavigationBehavior? moveBehavior = new GetNextDirection();

    /// <summary>
    /// The navigation strategy that picks the next UI focus after this element or group handled the cancel button.
    /// </summary>
    public NavigationBehavior? cancelBehavior = new SelectLastNavigationBehaviour();

    /// <summary>
    /// The navigation strategy that passes the UI focus on when this element or group is selected. A group needs one to
    /// focus any of its members.
    /// </summary>
    public NavigationBehavior? selectBehaviour;

    /// <summary>
    /// Whether this UI element or group takes the focus each time it is enabled, unless the mouse or touch is in use.
    /// It blocks no input to other elements: that is what <see cref="Modal"/> is for.
    /// </summary>
    public bool selectOnEnable;

    /// <summary>
    /// Whether <see cref="selectOnEnable"/> works only while no other member of the group can take the focus, so that
    /// of several that appear together the first one gets it.
    /// </summary>
    public bool onlyIfFirstInNavigationgroup;

    /// <summary>
    /// Whether this UI element or group can take the focus again each time it is enabled, after
    /// <see cref="IsNavigatable"/> was set false.
    /// </summary>
    public bool setNavigatableOnEnableToTrue;

    /// <summary>
    /// Whether this UI element or group takes the focus when it is first shown, unless the mouse or touch is in use.
    /// </summary>
    public bool selectOnStart;

    /// <summary>Raised when this element, or a member of this group, gets the focus, and when it loses it.</summary>
    public event Action? onSelected, onDeselected;

    /// <summary>All enabled focusable elements, in the order in which they were enabled.</summary>
    public static IReadOnlyList<NavigatableElement> CurrentlyAvailable => available;

    /// <summary>All enabled groups of focusable elements, in the order in which they were enabled.</summary>
    public static IReadOnlyList<NavigatableGroup> CurrentlyAvailableGroups => availableGroups;

    /// <summary>
    /// The focused element. It stays set when disabled or destroyed, until another element is selected.
    /// </summary>
    public static NavigatableElement? currentElement { get; protected set; }

    /// <summary>The UI element that had the input focus before the current one.</summary>
    public static NavigatableElement? previousElement { get; protected set; }

    /// <summary>The element that is receiving the focus during a focus change; null at all other times.</summary>
    protected static NavigatableElement? nextElement { get; set; }

    /// <summary>
    /// Whether this element, or a member of this group, has the focus and is highlighted. Turns false when the
    /// pointer leaves or a modal layer covers it, although <see cref="currentElement"/> stays the same.
    /// </summary>
    public bool Selected { get; protected set; }

    /// <summary>
    /// The nearest UI focus navigation group among the object's ancestors, or null. The search stops at a modal layer,
    /// so the groups around a dialog never handle the dialog's input.
    /// </summary>
    public NavigatableGroup? parent
    {
        get
        {
            for (var child = Object; child.Parent is not null && child.Get<Modal>() is null; child = child.Parent)
            {
                if (child.Parent.Get<NavigatableGroup>() is { } group) return group;
            }

            return null;
        }
    }

    /// <summary>
    /// The rank of a UI element or group when a default focus is picked; lowest wins. A member of a navigation group
    /// reports the rank of its outermost group.
    /// </summary>
    public int Priority { get => parent?.Priority ?? field; set; }

    /// <summary>
    /// Whether this UI element or group can take the focus, regardless of the groups around it. Setting false excludes
    /// it until set true again.
    /// </summary>
    public bool IsNavigatable
    {
        get => field && IsReachable && navigatableConditional?.Invoke() != false;
        set;
    } = true;

    /// <summary>
    /// Whether this UI element or group, and every navigation group that contains it, can take the focus.
    /// </summary>
    public bool IsNavigatableInParent => IsNavigatable && parent?.IsNavigatableInParent != false;

    /// <summary>Whether no other member of the group around this element can take the focus.</summary>
    public bool IsOnlyNavigatableInParent =>
        parent?.GetNavigatables().Any(other => other != this && other.IsNavigatableInParent) != true;

    /// <summary>
    /// Whether the state of a UI object lets it take the focus: enabled, not fading out and not inside a
    /// non-interactable panel. A single greyed-out control can still be focused, so that the player can read about it.
    /// </summary>
    protected virtual bool IsReachable =>
        IsRunning
        && Object is not UIObject { IsLeaving: true }
        && Object.Parent is not UIObject { IsInteractable: false };

    protected void RaiseSelected() => onSelected?.Invoke();
    protected void RaiseDeselected() => onDeselected?.Invoke();

    /// <summary>
    /// Moves the UI focus to this element or, for a group of elements, to the member that its navigation strategy
    /// picks.
    /// </summary>
    public abstract void SetSelected();

    /// <summary>Does what <see cref="SetSelected"/> does, unless the mouse or touch is in use.</summary>
    public void SetSelectedIfNoMouse()
    {
        if (!ControllerManager.IsUsingPointer) SetSelected();
    }

    /// <summary>
    /// Moves the UI focus to this element or group if it can take the focus and does not have it yet. Does nothing
    /// while the mouse or touch is in use.
    /// </summary>
    public void TrySetSelected()
    {
        bool hasFocus = currentElement == this || currentElement?.parent == this;
        if (!hasFocus && IsNavigatableInParent) SetSelectedIfNoMouse();
    }

    /// <summary>
    /// Returns the rectangle on screen of an element or group, from (0, 0) at the bottom left to (1, 1) at the top
    /// right.
    /// </summary>
    public abstract Rectangle GetViewportRect();

    /// <summary>Clears the current focus and the focus history, without sending deselect events.</summary>
    public static void ResetSelection()
    {
        currentElement = null;
        previousElement = null;
        FocusHistory.Clear();
    }

    /// <summary>Reduces a direction vector to left, right, up or down. Vertical wins a tie; zero gives none.</summary>
    public static MoveDirection CalculateMoveDirection(Vector2 direction)
    {
        if (MathF.Abs(direction.X) > MathF.Abs(direction.Y))
            return direction.X > 0 ? MoveDirection.Right : MoveDirection.Left;

        return direction.Y switch
        {
            > 0 => MoveDirection.Up,
            < 0 => MoveDirection.Down,
            _ => MoveDirection.None,
        };
    }

    /// <summary>
    /// Returns whether this element or group is inside a navigation group, directly or through nested groups.
    /// </summary>
    public bool IsInGroup(NavigatableGroup group) => parent is { } own && (own == group || own.IsInGroup(group));

    /// <summary>
    /// Handles a direction press in UI navigation. The focused element and each group around it get a move event, and
    /// the outermost of them with a move strategy picks the next focus.
    /// </summary>
    /// <returns>True if some level handled the move, even when the focus stayed.</returns>
    public bool HandleMoveInput(Vector2 direction)
    {
        var move = new MoveEvent(direction, CalculateMoveDirection(direction));
        Object.Dispatch<IMoveAction>(handler => handler.OnMove(move));
        if (ConsumesMove(move.Direction) || parent?.HandleMoveInput(direction) == true) return true;
        if (moveBehavior is null) return false;

        Navigate(moveBehavior, direction);
        return true;
    }

    /// <summary>
    /// Handles the cancel button in UI navigation. The press bubbles up from the focused element for as long as the
    /// enclosing group accepts cancel; the last one reached runs its cancel handlers and picks the next focus.
    /// </summary>
    public void HandleCancelInput()
    {
        if (parent is { onCancel.Active: true } group)
        {
            group.HandleCancelInput();
            return;
        }

        if (!onCancel.Active) return;

        onCancel.Invoke();
        Object.Dispatch<ICancelHandler>(static handler => handler.OnCancel());
        Navigate(cancelBehavior);
    }

    /// <summary>
    /// Gives the UI focus to the elements and groups that asked for it since the last call, on being enabled
    /// (<see cref="selectOnEnable"/>) or first shown (<see cref="selectOnStart"/>). This is deferred because a group is
    /// enabled before its members.
    /// </summary>
    internal static void ApplyFocusRequests()
    {
        while (focusRequests is [var requester, ..])
        {
            focusRequests.RemoveAt(0);
            requester.TrySetSelected();
        }
    }

    protected override void OnEnabled()
    {
        if (setNavigatableOnEnableToTrue) IsNavigatable = true;
        if (selectOnEnable && (!onlyIfFirstInNavigationgroup || IsOnlyNavigatableInParent)) focusRequests.Add(this);
    }

    protected override void OnStarted()
    {
        if (selectOnStart) focusRequests.Add(this);
    }

    protected override void OnDisabled() => focusRequests.Remove(this);

    /// <summary>
    /// Returns whether a direction press is consumed, as by a slider, instead of moving the focus.
    /// </summary>
    protected virtual bool ConsumesMove(MoveDirection direction) => false;

    /// <summary>
    /// Moves the UI focus to whatever a navigation strategy picks, unless a modal layer blocks that element or the
    /// mouse or touch is in use.
    /// </summary>
    protected internal void Navigate(NavigationBehavior? strategy, Vector2 direction = default)
    {
        if (ControllerManager.IsUsingPointer) return;

        var next = strategy?.GetNextNavigatable(new(this, direction));
        if (next is NavigatableElement && ModalStack.IsBlocked(next.Object)) return;

        next?.SetSelected();
    }
}
