namespace Game;

/// <summary>A choice of slots by which content says which placed items it means.</summary>
public interface ISlotCollectionSource
{
    /// <summary>Adds the items that stand in the chosen slots to a set.</summary>
    void AppendSlots(ICollection<EquipableItem> items);
}

/// <summary>Chooses the items in the current shop.</summary>
public sealed class GetItemsInCurrentShop : ISlotCollectionSource
{
    public void AppendSlots(ICollection<EquipableItem> items) => ShopManager.CurrentShopSlots?.AppendItems(items);
}

/// <summary>Chooses the items in any slot of any shop.</summary>
public sealed class GetAllCurrentlyEquippedItems : ISlotCollectionSource
{
    public void AppendSlots(ICollection<EquipableItem> items)
    {
        foreach (var item in Slots.Instance.equipedItems.Values) items.Add(item);
    }
}

/// <summary>Base class of the choices of slots that can be narrowed to the items in the current shop.</summary>
public abstract class NarrowedSlotCollectionSource : ISlotCollectionSource
{
    public bool mustBeInShop = true;

    /// <summary>The slots whose items are chosen, with those in the slots that these items bring along.</summary>
    protected abstract IEnumerable<SlotReference> Roots { get; }

    public void AppendSlots(ICollection<EquipableItem> items)
    {
        foreach (var slot in Roots) slot.AppendUniqueItemsInThisSlot(items);
        if (!mustBeInShop) return;

        foreach (var item in items.Where(static item => !item.IsPlacedInShop).ToArray()) items.Remove(item);
    }
}

/// <summary>Chooses the items in the slots that one item brings along, such as what stands on a chest.</summary>
public sealed class GetItemsInEquipableItem : NarrowedSlotCollectionSource
{
    public required EquipableItem _item;

    protected override IEnumerable<SlotReference> Roots => _item.addedSlots;
}

/// <summary>Chooses the items in one slot collection.</summary>
public sealed class GetItemsInSlotReferenceCollection : NarrowedSlotCollectionSource
{
    public required SlotReferenceCollection slotReferenceCollection;

    protected override IEnumerable<SlotReference> Roots => slotReferenceCollection._slots;
}
