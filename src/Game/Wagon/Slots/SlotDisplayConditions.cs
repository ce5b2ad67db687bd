using Framework;

namespace Game;

/// <summary>A condition that holds while an item stands in the slot of a display.</summary>
public sealed class IsAnyItemInSlotDisplay(SlotDisplay reference) : PlacementCondition
{
    protected override bool EvaluateNonNegated(Date date) => !reference.slotReference.isFree;
}

/// <summary>A condition that holds while the slot of a display belongs to the current shop.</summary>
public sealed class IsSlotDisplayInCurrentShop(SlotDisplay reference) : PlacementCondition
{
    protected override bool EvaluateNonNegated(Date date) => ShopManager.ContainsSlot(reference.slotReference);
}

/// <summary>
/// A condition that holds while the slot of a display belongs to a collection, or an item there brings it along.
/// </summary>
public sealed class IsSlotDisplayInSlotCollection(
    SlotDisplay slotDisplay, SlotReferenceCollection slotReferenceCollection) : PlacementCondition
{
    protected override IEnumerable<IUpdatable> Sources => [.. base.Sources, slotReferenceCollection];

    protected override bool EvaluateNonNegated(Date date) =>
        slotReferenceCollection.ContainsSlot(slotDisplay.slotReference);
}
