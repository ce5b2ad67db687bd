using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue commands and functions about the things that the player owns, and the slots in which they stand.
/// </summary>
public static class ItemCommands
{
    [DialogueFunction]
    public static bool OwnsItem([NameOf<EquipableItem>] string itemPath) =>
        CMSManager.TryGetFirstByPath<EquipableItem>(itemPath, out var item) && item.IsOwned;

    [DialogueFunction]
    public static bool EquippedItem([NameOf<EquipableItem>] string itemName) =>
        CMSManager.TryGetFirstByPath<EquipableItem>(itemName, out var item) && item.IsPlacedInShop;

    [DialogueFunction]
    public static bool IsThereAFreeSlotForItemInCollection(
        [NameOf<EquipableItem>] string itemPath, [NameOf<SlotReferenceCollection>] string slotCollectionPath) =>
        TryFindWithSlots(itemPath, slotCollectionPath, out EquipableItem? item, out var slots)
        && slots.HasMatchingFreeSlot(item);

    /// <summary>Returns whether an item stands in a slot that belongs to a collection and to the shop.</summary>
    [DialogueFunction]
    public static bool IsThisItemPlacedInCollection(
        [NameOf<EquipableItem>] string itemPath, [NameOf<SlotReferenceCollection>] string slotCollectionPath) =>
        TryFindWithSlots(itemPath, slotCollectionPath, out EquipableItem? item, out var slots)
        && slots.DoesAnySlotContainItem(item, mustBeInShop: true);

    /// <summary>Counts the slots of a collection, in the shop or not, whose item has an attribute.</summary>
    [DialogueFunction]
    public static int ItemsWithAttributeInCollection(
        [NameOf<BoostableProperty>] string attributePath,
        [NameOf<SlotReferenceCollection>] string slotCollectionPath) =>
        TryFindWithSlots(attributePath, slotCollectionPath, out BoostableProperty? attribute, out var slots)
            ? slots.NumberOfItemsOfAttributeInCollection(attribute, mustBeInShop: false)
            : 0;

    /// <summary>Gives an item to the player, and waits until the player has seen it.</summary>
    [DialogueCommand]
    public static IEnumerator AddItem([NameOf<EquipableItem>] string itemName)
    {
        if (!TryFindItem(itemName, out var item) || item.IsOwned) yield break;

        item.AddToOwned();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>
    /// Does what <see cref="AddItem"/> does, and then places the item in the shop if a slot is free for it.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator AddItemAndPlace([NameOf<EquipableItem>] string itemName)
    {
        yield return AddItem(itemName);
        if (CMSManager.TryGetFirstByPath<EquipableItem>(itemName, out var item)) item.PlaceAnywhereInShop();
    }

    /// <summary>
    /// Does what <see cref="AddItem"/> does, and then places the item in the shop. If no slot is free for it, it takes
    /// the place of another item.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator ForceAddItemAndPlace([NameOf<EquipableItem>] string itemName)
    {
        yield return AddItem(itemName);
        if (CMSManager.TryGetFirstByPath<EquipableItem>(itemName, out var item)) item.ForcePlaceAnywhereInShop();
    }

    /// <summary>Gives an item to the player without announcing it or marking it as new.</summary>
    [DialogueCommand]
    public static void AddItemSilent([NameOf<EquipableItem>] string itemName)
    {
        if (TryFindItem(itemName, out var item)) item.AddToOwnedSilent();
    }

    /// <summary>Takes an item out of every slot and away from the player.</summary>
    [DialogueCommand]
    public static void RemoveItem([NameOf<EquipableItem>] string itemName)
    {
        if (TryFindItem(itemName, out var item)) item.RemoveFromOwned();
    }

    /// <summary>
    /// Puts an item where another one stands or, if it fits none of those slots, anywhere in the shop in place of the
    /// other one. Neither is given to the player or taken away.
    /// </summary>
    [DialogueCommand]
    public static void ReplaceItem([NameOf<EquipableItem>] string originalItem, [NameOf<EquipableItem>] string newItem)
    {
        if (!TryFindItem(originalItem, out var original) || !TryFindItem(newItem, out var replacement)) return;
        if (original.TryReplaceWith(replacement)) return;

        original.RemoveFromAllSlots();
        replacement.ForcePlaceAnywhereInShop();
        if (!replacement.IsPlaced) Log.Warning($"Could not place {newItem}");
    }

    /// <summary>Places an item in a slot, whether or not the slot accepts it.</summary>
    [DialogueCommand]
    public static void EquipItemAt([NameOf<EquipableItem>] string itemID, [NameOf<SlotReference>] string slotID) =>
        Slots.PlaceItemAt(itemID, slotID);

    /// <summary>Places an item in the first slot of a collection that is free for it.</summary>
    [DialogueCommand]
    public static void EquipItemAtFreeSlot(
        [NameOf<EquipableItem>] string itemPath, [NameOf<SlotReferenceCollection>] string slotCollectionPath)
    {
        bool isPlaced = TryFindWithSlots(itemPath, slotCollectionPath, out EquipableItem? item, out var slots)
            && slots.PlaceItemAtFirstFreeMatchingSlot(item, onFailedPlaceAtAnySlot: false);
        if (!isPlaced) Log.Warning($"Could not place {itemPath} in {slotCollectionPath}");
    }

    static bool TryFindItem(string name, [NotNullWhen(true)] out EquipableItem? item) =>
        CMSManager.TryFindOrWarn("item", name, out item);

    /// <summary>Finds a collection of slots, and the asset that a script asks about in it.</summary>
    static bool TryFindWithSlots<T>(
        string assetPath,
        string slotCollectionPath,
        [NotNullWhen(true)] out T? asset,
        [NotNullWhen(true)] out SlotReferenceCollection? slots) where T : Asset
    {
        bool hasAsset = CMSManager.TryGetFirstByPath(assetPath, out asset);
        return CMSManager.TryGetFirstByPath(slotCollectionPath, out slots) && hasAsset;
    }
}
