using System.Numerics;
using Engine;

namespace Framework;

/// <summary>A navigation strategy that asks one of two others, depending on a condition.</summary>
public sealed class ConditionalNavigationBehavior : NavigationBehavior
{
    public Conditional condition = new();
    public NavigationBehavior? behaviorOnTrue, behaviorOnFalse;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        (condition.Evaluate() ? behaviorOnTrue : behaviorOnFalse)?.GetNextNavigatable(data);
}

/// <summary>A navigation strategy that asks one of two others, depending on a global toggle.</summary>
public sealed class ToggleNavigationBehaviour : NavigationBehavior
{
    public required ScriptableToggle toggle;
    public NavigationBehavior? onBehaviour, offBehaviour;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        (toggle.on ? onBehaviour : offBehaviour)?.GetNextNavigatable(data);
}

/// <summary>A navigation strategy that asks one of two others, depending on whether submit or cancel is held.</summary>
public sealed class SubmitHeldNavigationBehaviour : NavigationBehavior
{
    public NavigationBehavior? onSubmitHeld, onSubmitNotHeld;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        bool isHeld = InputPlayer.Instance is { } player
            && (player[InputActionIds.UISubmit].IsHeld || player[InputActionIds.UICancel].IsHeld);
        return (isHeld ? onSubmitHeld : onSubmitNotHeld)?.GetNextNavigatable(data);
    }
}

/// <summary>
/// A navigation strategy that asks one of two others, depending on whether an element or group can take the focus.
/// </summary>
public sealed class IsNavigatable : NavigationBehavior
{
    public required NavigatableReference navigatable;
    public NavigationBehavior? ifTrue, ifFalse;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        (navigatable.Find()?.IsNavigatableInParent == true ? ifTrue : ifFalse)?.GetNextNavigatable(data);
}

/// <summary>A navigation strategy that asks another if the focus is on the element that asks.</summary>
public sealed class IfCurrentNavigatableElement : NavigationBehavior
{
    public required NavigationBehavior navigationBehavior;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        data.origin is { } origin && origin == NavigatableBase.currentElement
            ? navigationBehavior.GetNextNavigatable(data)
            : null;
}

/// <summary>
/// A navigation strategy that asks another unless the focus is on an element of a higher priority than the one that
/// asks.
/// </summary>
public sealed class PreviousIsSameOrLowerPrio : NavigationBehavior
{
    public required NavigationBehavior navigationBehavior;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        NavigatableBase.currentElement.Alive?.Priority > data.origin?.Priority
            ? null
            : navigationBehavior.GetNextNavigatable(data);
}

/// <summary>A navigation strategy that asks a second one if the first finds nothing.</summary>
public sealed class TryNavigationBehaviour : NavigationBehavior
{
    public NavigationBehavior? defaultBehavior, fallbackBehavior;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        defaultBehavior?.GetNextNavigatable(data) ?? fallbackBehavior?.GetNextNavigatable(data);
}

/// <summary>A navigation strategy that fires an event and then asks another.</summary>
public sealed class EventNavigationBehaviour : NavigationBehavior
{
    public required ScriptableEvent scriptableEvent;
    public NavigationBehavior? navigationBehavior;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        scriptableEvent.Invoke();
        return navigationBehavior?.GetNextNavigatable(data);
    }
}

/// <summary>
/// A navigation strategy that asks another on behalf of the group around the element or group that asks.
/// </summary>
public sealed class ExecuteOnParent : NavigationBehavior
{
    public required NavigationBehavior navigationBehavior;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        data.parent is { } parent ? navigationBehavior.GetNextNavigatable(data with { origin = parent }) : null;
}

/// <summary>A navigation strategy that asks another as if a certain direction had been pressed.</summary>
public sealed class OverwriteDirectionNavigationBehaviour : NavigationBehavior
{
    public Vector2 direction;
    public required NavigationBehavior navigationBehavior;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
        navigationBehavior.GetNextNavigatable(data with { direction = direction });
}

/// <summary>
/// A navigation strategy that writes a message to the log and picks nothing, for finding out when it is asked.
/// </summary>
public sealed class DebugNavigationBehaviorImpl : NavigationBehavior
{
    public string debugMessage = "Debug Navigation Behavior was called!";

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        Log.Message(debugMessage);
        return null;
    }
}

/// <summary>A navigation strategy of a group that leaves a move to the focused element's own strategy.</summary>
public sealed class ExecuteChildBehaviour : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin is not NavigatableGroup)
        {
            Log.Warning("Please use the ExecuteChildBehaviour only on NavigatableGroups.");
            return null;
        }

        var element = NavigatableBase.currentElement.Alive;
        return element?.moveBehavior?.GetNextNavigatable(new(element, data.direction));
    }
}
