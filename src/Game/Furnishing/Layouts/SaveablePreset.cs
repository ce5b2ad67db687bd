using Engine;
using Framework;

namespace Game;

/// <summary>
/// A saved layout of one shop: which item stood in which slot. The player names it and can set it up again.
/// </summary>
public sealed class SaveablePreset
{
    const int MaxTrackedColors = 3;

    /// <summary>The shop that the layout belongs to.</summary>
    public LoadableElement<SlotReferenceCollection> targetSlotReferenceCollection = new();

    /// <summary>The item in each occupied slot, in the shop's slot order.</summary>
    [SavedAs("keyPaths", "valuePaths")]
    public Dictionary<SlotReference, EquipableItem> loadableItems = [];

    /// <summary>The name as the player typed it.</summary>
    public string name = "";

    /// <summary>The colours of the shop's first painted slots, by which the player recognises the layout.</summary>
    public List<Colour> trackedColors = [];

    /// <summary>The shop that the layout belongs to, or null if it no longer exists.</summary>
    public SlotReferenceCollection? Shop => targetSlotReferenceCollection.loadedElement;

    /// <summary>Returns whether the player still has an item to place.</summary>
    public static bool CanItemBePlaced(EquipableItem? item) => item is { IsOwned: true };

    /// <summary>Gets the present colour of a slot for paint. False for any other slot.</summary>
    public static bool TryGetColor(SlotReference slot, out Colour colour)
    {
        colour = Colour.Black;
        return ColorManager.instance?.TryGetColorLocal(slot, out colour) ?? false;
    }

    /// <summary>Replaces the layout with that of a shop as it is now.</summary>
    public void SaveSelectedSlotsToThis(SlotReferenceCollection? collection)
    {
        targetSlotReferenceCollection = collection;
        loadableItems.Clear();
        trackedColors.Clear();
        if (collection is null) return;

        using var slots = collection.GetAllSubSlots();
        foreach (var slot in slots)
        {
            if (slot.GetItem() is { } item) loadableItems[slot] = item;
            if (trackedColors.Count < MaxTrackedColors && TryGetColor(slot, out var colour)) trackedColors.Add(colour);
        }
    }

    /// <summary>Replaces the layout with that of its own shop as it is now.</summary>
    public void UpdateFromCurrent() => SaveSelectedSlotsToThis(Shop);

    /// <summary>
    /// Furnishes the shop as it was when the layout was kept, and takes away whatever stands elsewhere. Items that the
    /// player no longer has leave their slots empty.
    /// </summary>
    public void LoadThisToCurrent()
    {
        if (Shop is not { } shop) return;

        ClearOtherItems(shop);
        AddSlot.ResetCachedSlots();
        foreach (var (slot, item) in loadableItems.ToArray())
        {
            // The slot may belong to an item that the player no longer has.
            if (CanItemBePlaced(item) && shop.ContainsSlot(slot)) item.PlaceAt(slot);
        }
    }

    /// <summary>Deletes the layout.</summary>
    public void DeleteThis()
    {
        loadableItems.Clear();
        targetSlotReferenceCollection = new();
        ShopPresetManager.Instance.Remove(this);
    }

    void ClearOtherItems(SlotReferenceCollection shop)
    {
        using var slots = shop.GetAllSubSlots();
        foreach (var slot in slots)
        {
            if (slot.GetItem() is not { } item) continue;

            bool stays = loadableItems.GetValueOrDefault(slot) == item && CanItemBePlaced(item);
            if (!stays) item.RemoveFrom(slot);
        }
    }
}
