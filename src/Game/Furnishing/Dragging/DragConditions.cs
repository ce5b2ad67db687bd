using Framework;

namespace Game;

/// <summary>Base class of conditions about the item that the player is dragging on the furnishing screen.</summary>
public abstract class DragCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => IDraggableSource.onDraggingChanged += changed,
            static changed => IDraggableSource.onDraggingChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        IDraggableSource.draggedItem is { } item && EvaluateFor(item);

    /// <summary>Returns whether the condition holds for the dragged item.</summary>
    protected abstract bool EvaluateFor(EquipableItem item);
}

/// <summary>A condition that holds while the player drags an item.</summary>
public sealed class IsDragging : DragCondition
{
    protected override bool EvaluateFor(EquipableItem item) => true;
}

/// <summary>A condition that holds while the player drags an item that a slot accepts.</summary>
public sealed class IsDraggedObjectAppropriateInSlot : DragCondition
{
    [NotASource] public required SlotReference reference;

    protected override bool EvaluateFor(EquipableItem item) => item.CanBePlacedAt(reference);
}

/// <summary>A condition that holds while the player drags an item that some slot of a collection accepts.</summary>
public sealed class IsDraggedObjectAppropriateInSlotReferenceCollection : DragCondition
{
    public required SlotReferenceCollection _slotReferenceCollection;

    /// <summary>Whether that slot must belong to the current shop as well.</summary>
    public bool mustBeInShopCollection = true;

    protected override IEnumerable<IUpdatable> Sources =>
        [.. base.Sources, ItemChanges.Placement, _slotReferenceCollection];

    protected override bool EvaluateFor(EquipableItem item) => mustBeInShopCollection
        ? _slotReferenceCollection.HasMatchingSlotAndIsInShop(item)
        : _slotReferenceCollection.HasMatchingSlot(item);
}

/// <summary>
/// A condition that holds while the player drags an item for which the item in a slot brings a place along, such as
/// the top of a chest.
/// </summary>
public sealed class IsDraggedItemAssignableToAnyChildSlot : DragCondition
{
    [NotASource] public required SlotReference reference;

    protected override IEnumerable<IUpdatable> Sources => [.. base.Sources, ItemChanges.Placement];

    protected override bool EvaluateFor(EquipableItem item) =>
        reference.GetItem()?.addedSlots.Any(item.CanBePlacedAt) == true;
}

/// <summary>A condition that holds while an item is selected on the furnishing screen that a slot accepts.</summary>
public sealed class IsSelectedObjectAppropriateInSlot : Condition
{
    [NotASource] public required SlotReference reference;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => IDraggableSource.onSelectionChanged += changed,
            static changed => IDraggableSource.onSelectionChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        IDraggableSource.currentlySelectedItem?.CanBePlacedAt(reference) == true;
}
