using Framework;

namespace Game;

/// <summary>A condition that holds while an item stands in a slot.</summary>
public sealed class IsAnyItemEquippedInSlot : PlacementCondition
{
    public required SlotReference slotReference;

    protected override bool EvaluateNonNegated(Date date) => !slotReference.isFree;
}

/// <summary>A condition that holds while the item in a slot has an attribute.</summary>
public sealed class IsItemOfAttributeEquippedInSlot : PlacementCondition
{
    [NotASource] public required BoostableAttribute attribute;
    public required SlotReference slotReference;

    protected override bool EvaluateNonNegated(Date date) => slotReference.GetItem()?.HasAttribute(attribute) == true;
}

/// <summary>A condition that holds while a slot belongs to the current shop.</summary>
public sealed class IsSlotInCurrentShop : PlacementCondition
{
    public required SlotReference reference;

    protected override bool EvaluateNonNegated(Date date) => ShopManager.ContainsSlot(reference);
}

/// <summary>A condition that holds while a slot belongs to a collection, or an item there brings it along.</summary>
public sealed class IsSlotInSlotCollection : PlacementCondition
{
    public required SlotReference slotReference;
    public required SlotReferenceCollection slotReferenceCollection;

    protected override IEnumerable<IUpdatable> Sources => [.. base.Sources, slotReferenceCollection];

    protected override bool EvaluateNonNegated(Date date) => slotReferenceCollection.ContainsSlot(slotReference);
}

/// <summary>A condition that holds while a slot collection is the current shop.</summary>
public sealed class CurrentShopCollection : PlacementCondition
{
    [NotASource] public required SlotReferenceCollection referenceCollection;

    protected override bool EvaluateNonNegated(Date date) => ShopManager.CurrentShopSlots == referenceCollection;
}
