using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Something the focus can go to: one thing, or a group of them. There is one focus for everything, and it is always on a
/// <see cref="NavigatableElement"/>. Where it goes next is up to interchangeable behaviours. While the player points, the focus
/// follows the pointer and nothing else moves it.
/// </summary>
public abstract class NavigatableBase : Component
{
    protected static readonly List<NavigatableElement> available = [];
    static readonly List<NavigatableBase> eager = [];
    static NavigatableBase? lastForemost;

    /// <summary>A further condition, asked whenever someone wants to come here.</summary>
    public Func<bool>? navigatableConditional;

    public Action? onSelected, onDeselected;
    public InputActionInfo onCancel = new();

    /// <summary>Where a direction, going back, or arriving here leads to.</summary>
    public NavigationBehavior? moveBehavior = new GetNextDirection(), cancelBehavior = new SelectLastNavigationBehaviour(), selectBehaviour;

    /// <summary>Takes the focus whenever it appears, but not from a pointer.</summary>
    public bool selectOnEnable;

    /// <summary>All that are switched on, in the order in which that happened.</summary>
    public static IReadOnlyList<NavigatableElement> CurrentlyAvailable => available;

    /// <summary>What has the focus. It keeps it when it is switched off or destroyed, until something else gets it.</summary>
    public static NavigatableElement? currentElement { get; protected set; }
    public static NavigatableElement? previousElement { get; protected set; }

    /// <summary>Set only while the focus moves there.</summary>
    protected static NavigatableElement? nextElement { get; set; }

    /// <summary>Has the focus, or holds what has it, and looks like it. A pointer that leaves takes the look away, not the focus.</summary>
    public bool Selected { get; protected set; }

    /// <summary>The group this belongs to: the nearest one above.</summary>
    public NavigatableGroup? parent => Object.Parent?.GetInParents<NavigatableGroup>();

    /// <summary>Within a group, that of the outermost one.</summary>
    public int Priority { get => parent?.Priority ?? field; set; }

    /// <summary>A single control that is switched off can be looked at. In a part of the interface that does not answer, nothing can.</summary>
    public bool IsNavigatable
    {
        get => field && IsRunning && Object.Parent is not UIObject { IsInteractable: false } && Object is not UIObject { IsLeaving: true }
            && navigatableConditional?.Invoke() != false;
        set;
    } = true;

    public bool IsNavigatableInParent => IsNavigatable && parent?.IsNavigatableInParent != false;

    public abstract void SetSelected();

    /// <summary>Forgets what had the focus.</summary>
    public static void ResetSelection() => currentElement = previousElement = null;

    /// <summary>Of those that take the focus when they appear, the last one that is still there: it lies before the others.</summary>
    public static NavigatableBase? Foremost => eager.FindLast(static one => one.IsNavigatableInParent);

    /// <summary>For the next update, when all that is inside has appeared too. What turns back while it fades away appears anew.</summary>
    public static void SelectWhatAppeared()
    {
        var foremost = Foremost;
        if (foremost != lastForemost && !ControllerManager.IsUsingPointer && foremost is { Selected: false }) foremost.SetSelected();
        lastForemost = foremost;
    }

    public bool IsInGroup(NavigatableGroup group) => parent is { } own && (own == group || own.IsInGroup(group));

    /// <summary>The outermost group that has a behaviour for it decides; all on the way hear of it.</summary>
    /// <returns>True if anyone decided, even to stay.</returns>
    public bool HandleMoveInput(Vector2 direction)
    {
        var move = new MoveEvent(direction, CalculateMoveDirection(direction));
        Object.Dispatch<IMoveAction>(handler => handler.OnMove(move));
        if (ConsumesMove(move.Direction) || parent is { } group && group.HandleMoveInput(direction)) return true;
        if (moveBehavior is null) return false;
        Follow(moveBehavior, direction);
        return true;
    }

    /// <summary>The nearest one with something to do does it; without any, the outermost group leads back where the focus came from.</summary>
    public void HandleCancelInput()
    {
        if (onCancel.onTriggered is null && parent is { onCancel.Active: true } group) group.HandleCancelInput();
        else if (onCancel.Active)
        {
            onCancel.Invoke();
            Object.Dispatch<ICancelHandler>(static handler => handler.OnCancel());
            Follow(cancelBehavior);
        }
    }

    public static MoveDirection CalculateMoveDirection(Vector2 direction) =>
        MathF.Abs(direction.X) > MathF.Abs(direction.Y) ? direction.X > 0 ? MoveDirection.Right : MoveDirection.Left
        : direction.Y > 0 ? MoveDirection.Up
        : direction.Y < 0 ? MoveDirection.Down
        : MoveDirection.None;

    protected override void OnEnabled()
    {
        if (selectOnEnable) eager.Add(this);
    }

    protected override void OnDisabled() => eager.Remove(this);

    /// <summary>True when a move is used up here.</summary>
    protected virtual bool ConsumesMove(MoveDirection direction) => false;

    protected void Follow(NavigationBehavior? behaviour, Vector2 direction = default)
    {
        if (behaviour is not null && !ControllerManager.IsUsingPointer) behaviour.GetNextNavigatable(new(this, direction))?.SetSelected();
    }
}
