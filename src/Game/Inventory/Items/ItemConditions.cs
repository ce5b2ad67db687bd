using Framework;

namespace Game;

/// <summary>A condition that holds while the player owns an item.</summary>
public sealed class OwnCondition : Condition
{
    public required EquipableItem item;

    protected override IEnumerable<IUpdatable> Sources => [ItemChanges.Ownership];

    protected override bool EvaluateNonNegated(Date date) => item.IsOwned;
}

/// <summary>Base class of conditions about where items stand, and about the slots of shops.</summary>
public abstract class PlacementCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [ItemChanges.Placement];
}

/// <summary>A condition that holds while an item stands in the current shop, or optionally in any slot.</summary>
public sealed class EquippedCondition : PlacementCondition
{
    public required EquipableItem item;
    public bool mustBeInShop = true;

    protected override bool EvaluateNonNegated(Date date) => mustBeInShop ? item.IsPlacedInShop : item.IsPlaced;
}

/// <summary>A condition that holds while an item stands in a slot of one collection.</summary>
public sealed class EquippedItemInSlotCollection : PlacementCondition
{
    public required EquipableItem item;
    public required SlotReferenceCollection slotCollection;

    /// <summary>Whether that slot must belong to the current shop as well.</summary>
    public bool mustBeInShop;

    protected override IEnumerable<IUpdatable> Sources => [.. base.Sources, slotCollection];

    protected override bool EvaluateNonNegated(Date date) => slotCollection.DoesAnySlotContainItem(item, mustBeInShop);
}

/// <summary>
/// A condition that compares the number of the current shop's slots whose item has an attribute with a fixed number.
/// </summary>
public sealed class EquippedItemsWithPropertyCount : PlacementCondition
{
    [NotASource] public required BoostableProperty property;
    public CompareType comparison;
    public int count;

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(ShopManager.EquipedItemsWithPropertyInSlots(property), count, comparison);
}

/// <summary>
/// A condition that compares the number of one collection's slots whose item has an attribute with a fixed number.
/// </summary>
public sealed class EquippedItemsWithPropertyCountInSlotCollection : PlacementCondition
{
    [NotASource] public required BoostableAttribute property;
    public CompareType comparison;
    public int count;
    public required SlotReferenceCollection slotCollection;

    /// <summary>Whether only slots count that belong to the current shop as well.</summary>
    public bool slotMustBeInActiveShop;

    protected override IEnumerable<IUpdatable> Sources => [.. base.Sources, slotCollection];

    protected override bool EvaluateNonNegated(Date date) => Comparisons.Compare(
        slotCollection.NumberOfItemsOfAttributeInCollection(property, slotMustBeInActiveShop), count, comparison);
}
