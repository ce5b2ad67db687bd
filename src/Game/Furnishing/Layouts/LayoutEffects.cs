using Framework;

namespace Game;

/// <summary>
/// An effect that sets up the saved layout which suits the chosen place: the last one whose name begins with "@" and
/// contains a word of the place's title.
/// </summary>
public sealed class AutoLoadPreset : LastingEffect
{
    const char Mark = '@';

    /// <summary>Returns the name with which a layout suits a place.</summary>
    public static string GetNameFor(LocationTemplate location) => Mark + location.title.GetPropertyClean();

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (!CMSManager.TryGetFirstByPath<LocationTemplate>(GameState.Instance.selectedLocation, out var location))
            return;

        string[] words = location.title.GetPropertyClean().Split(' ', StringSplitOptions.RemoveEmptyEntries);
        ShopPresetManager.Instance.savedPresets.FindLast(SuitsPlace)?.LoadThisToCurrent();

        bool SuitsPlace(SaveablePreset preset) =>
            preset.Shop is not null && preset.Shop == ShopManager.CurrentShopSlots
            && preset.name.StartsWith(Mark) && words.Any(preset.name.Contains);
    }
}

/// <summary>
/// An effect that puts an item into the player's saved layouts, so that it stands there when one is set up again. The
/// shop itself stays as it is.
/// </summary>
public sealed class TryAddInShopPreset : LastingEffect
{
    public required SlotReference _slotReference;
    public required EquipableItem _item;

    /// <summary>Whether a layout stays as it is if it has something in the slot, or the item elsewhere.</summary>
    public bool onlyPlaceIfSlotIsEmpty = true;

    /// <summary>The shop whose layouts are changed. Null changes those of all shops.</summary>
    public SlotReferenceCollection? onlyTargetingThisReferenceCollection;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        foreach (var preset in ShopPresetManager.Instance.GetListCleanAndOrdered())
        {
            if (onlyTargetingThisReferenceCollection is { } shop && shop != preset.Shop) continue;

            var items = preset.loadableItems;
            bool isElsewhere = _item.onlyInOneSlot && items.ContainsValue(_item);
            if (onlyPlaceIfSlotIsEmpty && (isElsewhere || items.ContainsKey(_slotReference))) continue;

            if (isElsewhere) items = new(items.Where(pair => pair.Value != _item));
            items[_slotReference] = _item;
            preset.loadableItems = items;
        }
    }
}
