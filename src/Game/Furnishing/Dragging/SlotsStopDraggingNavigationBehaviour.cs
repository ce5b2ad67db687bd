using Framework;

namespace Game;

/// <summary>A navigation strategy that puts the item in hand back and then asks another.</summary>
public sealed class SlotsStopDraggingNavigationBehaviour : NavigationBehavior
{
    public NavigationBehavior? navigationBehavior;

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        IDraggableSource.currentSource?.StopDraggingThis();
        return navigationBehavior?.GetNextNavigatable(data);
    }
}
