using Framework;

namespace Game;

/// <summary>
/// A navigation strategy that picks the first free slot for the item in hand, or else the first one that accepts it.
/// </summary>
public sealed class SelectSlotForItemInHand : NavigationBehavior
{
    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (IDraggableSource.draggedItem is not { } item) return null;

        NavigatableElement? taken = null;
        foreach (var element in NavigatableBase.CurrentlyAvailable)
        {
            bool isAccepting = element.Object.Get<DragTarget>()?.slotReference is { } slot && item.CanBePlacedAt(slot);
            if (!isAccepting || !ShouldBeConsidered(element)) continue;

            if (element.Object.Get<DragTarget>()!.GetMyItem() is null) return element;
            taken ??= element;
        }
        return taken;
    }
}
