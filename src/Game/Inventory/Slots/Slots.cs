using Engine;
using Framework;

namespace Game;

/// <summary>
/// The saved record of which items the player owns and which item stands in which slot. Items are placed through
/// <see cref="EquipableItem"/>, which keeps this record in step.
/// </summary>
[Kind("Gameplay.InventorySystem.Items.Slots")]
public sealed class Slots : SaveableSingleton<Slots>, IDisposeOrder
{
    /// <summary>The item in each occupied slot, in any shop.</summary>
    [SavedAs("keyPaths", "valuePaths")]
    public Dictionary<SlotReference, EquipableItem> equipedItems = [];

    public LoadableList<EquipableItem> ownedItems = new();

    /// <summary>Raised with a slot when an item has entered or left it.</summary>
    public static event Action<SlotReference>? onSlotChanged;

    /// <summary>Raised when the player has gained an item, also when it was given silently.</summary>
    public static event Action<EquipableItem>? onItemGained;

    /// <summary>Raised when the player has gained an item, unless it was given silently.</summary>
    public static event Action<EquipableItem>? onAddedItemToOwned;

    public static event Action<EquipableItem>? onRemovedItemFromOwned;

    /// <summary>Raised when the player has gained or lost any item, and when the saved items are put back.</summary>
    public static event Action? onOwnedItemsChanged;

    /// <summary>A version number that changes with every placement, by which caches know that they are stale.</summary>
    public static int currentState { get; private set; } = int.MinValue;

    /// <summary>The slots that accept no item for now, once for each lock on them. Not saved.</summary>
    public List<SlotReference> lockedSlots { get; } = [];

    /// <summary>Makes all caches of slots and placed items stale.</summary>
    public static void MarkStateChanged() => currentState++;

    /// <summary>Places an item in a slot, both given by their asset names. An unknown name logs an error.</summary>
    public static void PlaceItemAt(string itemID, string slotID)
    {
        if (!CMSManager.TryGetFirstByPath<SlotReference>(slotID, out var slot))
            Log.Error($"Could not find slot {slotID}");
        else if (!CMSManager.TryGetFirstByPath<EquipableItem>(itemID, out var item))
            Log.Error($"Could not find item {itemID}");
        else
            item.PlaceAt(slot);
    }

    public EquipableItem? GetItemAt(SlotReference slot) => equipedItems.GetValueOrDefault(slot);

    /// <summary>Returns the first slot that holds an item, or null if it stands nowhere.</summary>
    public SlotReference? GetItemSlot(EquipableItem item) =>
        equipedItems.FirstOrDefault(placement => placement.Value == item).Key;

    public bool IsItemEquipped(string itemPath) => equipedItems.Values.Any(item => item.name == itemPath);
    public bool IsItemOwned(string itemPath) => ownedItems.Items.Any(item => item.name == itemPath);

    /// <summary>Returns the number of slots, in any shop, whose item has an attribute.</summary>
    public int ItemsWithProperty(BoostableProperty property) =>
        equipedItems.Values.Count(item => item.HasAttribute(property));

    /// <summary>Gives an item to the player and counts it as gained today. Does nothing if it is owned.</summary>
    /// <param name="notify">Whether the item is marked as new and announced.</param>
    public void AddToOwned(EquipableItem item, bool notify)
    {
        if (ownedItems.Contains(item)) return;

        if (notify) Newable<EquipableItem>.Instance.Add(item);
        ownedItems.Add(item);
        onItemGained.InvokeSafely(item, nameof(Slots));

        item.SetOccured(EquipableItem.OC_ADDED);
        foreach (var attribute in item.GetAttributes()) attribute.TrySetOccured(BoostableProperty.OC_ADDED_TO_OWNED);

        if (notify) onAddedItemToOwned.InvokeSafely(item, nameof(Slots));
        onOwnedItemsChanged.InvokeSafely(nameof(Slots));
        ScriptableEvent.InvokeAll(item.ownershipChanged);
        DayData.Today.ItemsGained.Add(item);
    }

    /// <summary>Gives the player the item with an asset name, if there is one.</summary>
    public void AddToOwned(string itemID, bool notify)
    {
        if (CMSManager.TryGetFirstByPath<EquipableItem>(itemID, out var item)) AddToOwned(item, notify);
    }

    /// <summary>Takes an item out of every slot and, if the player owns it, away from the player.</summary>
    public void RemoveCompletely(EquipableItem item)
    {
        item.RemoveFromAllSlots();
        if (!ownedItems.Remove(item)) return;

        item.SetNotNew();
        onRemovedItemFromOwned.InvokeSafely(item, nameof(Slots));
        ScriptableEvent.InvokeAll(item.ownershipChanged);
        onOwnedItemsChanged.InvokeSafely(nameof(Slots));
    }

    /// <summary>Takes away the item with an asset name, if there is one.</summary>
    public void RemoveCompletely(string itemID)
    {
        if (CMSManager.TryGetFirstByPath<EquipableItem>(itemID, out var item)) RemoveCompletely(item);
    }

    /// <summary>
    /// The start-up step that puts the items back into their saved slots. That starts their effects, and so brings the
    /// shelves and their books into the shop.
    /// </summary>
    public void PlaceSlots()
    {
        onOwnedItemsChanged.InvokeSafely(nameof(Slots));

        // All items stand in their slots before the first effect starts, because an effect may move other items.
        foreach (var (slot, item) in equipedItems) item.Occupy(slot);
        foreach (var item in equipedItems.Values.Distinct().ToArray()) item.AnnounceOccupation();
    }

    // Last of all: effects that stop may still change the other persistent objects.
    int IDisposeOrder.GetOrder() => -1000;

    /// <summary>Makes whatever shows the owned items look at them again, after many have been added.</summary>
    public static void RaiseOwnedItemsChanged() => onOwnedItemsChanged.InvokeSafely(nameof(Slots));

    internal static void RaiseSlotChanged(SlotReference slot) => onSlotChanged.InvokeSafely(slot, nameof(Slots));

    protected override void OnPostLoad() => MarkStateChanged();

    protected override void OnPreDispose()
    {
        lockedSlots.Clear();
        onSlotChanged = null;
        onItemGained = null;
        onAddedItemToOwned = null;
        onRemovedItemFromOwned = null;

        foreach (var item in equipedItems.Values.Union(ownedItems.Items).ToArray()) item.Dispose();
    }
}
