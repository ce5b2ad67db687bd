using Framework;

namespace Game;

/// <summary>
/// Base class of the progress that counts placed items. A change only updates the counter: the challenge completes when
/// its progress next begins to count, or when something else completes it.
/// </summary>
public abstract class PlacedItemProgress : ChallengeProgress
{
    public required BoostableProperty property;

    public override void Setup(Action onUpdate, Action onComplete)
    {
        ((IUpdatable)ItemChanges.Placement).Setup(ReportChange);
        base.Setup(onUpdate, onComplete);
    }

    protected override void DisposeInternal() => ((IUpdatable)ItemChanges.Placement).Dispose(ReportChange);
}

/// <summary>Progress that counts the items with an attribute in the current shop, or optionally in any slot.</summary>
public sealed class ItemsWithPropertyEquippedCondition : PlacedItemProgress
{
    public bool inCurrentShop = true;

    public override int GetProgress() => inCurrentShop
        ? ShopManager.EquipedItemsWithPropertyInSlots(property)
        : Slots.Instance.ItemsWithProperty(property);
}

/// <summary>Progress that counts the slots of one collection whose item has an attribute.</summary>
public sealed class ItemsWithPropertyEquippedInSlotsCondition : PlacedItemProgress
{
    public required SlotReferenceCollection slotReferenceCollection;

    /// <summary>Whether only slots count that belong to the current shop as well.</summary>
    public bool mustBeInShop = true;

    public override int GetProgress() =>
        slotReferenceCollection.NumberOfItemsOfAttributeInCollection(property, mustBeInShop);
}
