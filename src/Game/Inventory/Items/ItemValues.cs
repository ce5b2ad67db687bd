using Framework;

namespace Game;

/// <summary>Base class of dynamic numbers that count the items of some group by their attributes.</summary>
public abstract class ItemCount : DynamicFloat
{
    /// <summary>The attributes to look for. If there are none, every item counts.</summary>
    [NotASource] public BoostableProperty[] properties = [];

    /// <summary>Whether an item must have any, none or all of the attributes.</summary>
    public CollectionComparison comparison;

    public bool ShouldCountItem(EquipableItem item) =>
        properties.Length == 0 || Comparisons.Compare(comparison, properties, item.HasAttribute);
}

/// <summary>A dynamic number that counts the player's items with some attributes.</summary>
public sealed class OwnedItemsWithAttribute : ItemCount
{
    protected override IEnumerable<IUpdatable> Sources => [ItemChanges.Ownership];

    protected override float Calculate(Date date) => Slots.Instance.ownedItems.Items.Count(ShouldCountItem);
}

/// <summary>A dynamic number that counts all the game's items with some attributes, owned or not.</summary>
public sealed class TotalItemsWithAttribute : ItemCount
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override float Calculate(Date date) => CMSManager.GetAtomsOfType<EquipableItem>().Count(ShouldCountItem);
}

/// <summary>A dynamic number that counts the placed items with some attributes, each once.</summary>
public sealed class EquippedItemsWithAttribute : ItemCount
{
    /// <summary>The slots whose items are looked at.</summary>
    public ISlotCollectionSource _slotCollectionSource = new GetItemsInCurrentShop();

    protected override IEnumerable<IUpdatable> Sources => [ItemChanges.Placement];

    protected override float Calculate(Date date)
    {
        using var items = InsertionSortedHashSet.Get<EquipableItem>();
        _slotCollectionSource.AppendSlots(items);
        return items.Count(ShouldCountItem);
    }
}
