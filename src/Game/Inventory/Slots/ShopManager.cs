using Engine;
using Framework;
using static Framework.SceneLoader;

namespace Game;

/// <summary>
/// The asset that chooses which slot collection is the current shop: its default at start-up, and before each scene the
/// available collection with the highest priority. It answers the game's questions about that shop.
/// </summary>
public sealed class ShopManager : Asset
{
    const string AssetName = "shopManager";

    public required SlotReferenceCollection defaultCollection;

    /// <summary>Raised when another collection has become the current shop, or the shop's slots have changed.</summary>
    public static event Action? OnShopChanged;

    /// <summary>The slots of the current shop, or null before start-up has chosen one.</summary>
    public static SlotReferenceCollection? CurrentShopSlots
    {
        get;
        set
        {
            if (value == field) return;

            field?.OnSlotsChanged -= RaiseShopChanged;
            value?.OnSlotsChanged += RaiseShopChanged;
            field = value;

            RaiseShopChanged();
            Log.Message($"Changed Shop to: {value}");
        }
    }

    /// <summary>The start-up step that makes the default collection current and follows scene changes.</summary>
    public static void InitAsync()
    {
        CurrentShopSlots = CMSManager.Get<ShopManager>(AssetName).defaultCollection;
        OnLocationLoadingStateChanged += ChooseShop;
    }

    public static bool IsEquippedInShop(EquipableItem item) => CurrentShopSlots?.ContainsItem(item) ?? false;
    public static bool ContainsSlot(SlotReference slot) => CurrentShopSlots?.ContainsSlot(slot) ?? false;

    /// <summary>Returns whether any item in the current shop has an attribute.</summary>
    public static bool IsAnyPropertyInShop(BoostableProperty property) => EquipedItemsWithPropertyInSlots(property) > 0;

    /// <summary>Counts the slots of the current shop whose item has an attribute.</summary>
    public static int EquipedItemsWithPropertyInSlots(BoostableProperty property) =>
        CurrentShopSlots?.NumberOfItemsOfAttributeInCollection(property, mustBeInShop: false) ?? 0;

    /// <summary>Appends the current shop's items to a set, then keeps only the set's items with an attribute.</summary>
    public static void AppendItemsInActiveSlotCollectionWithAttribute(
        BoostableAttribute attribute, HashSet<EquipableItem> items) =>
        CurrentShopSlots?.AppendActiveItemsWithAttribute(attribute, items);

    static void RaiseShopChanged() => OnShopChanged.InvokeSafely(nameof(ShopManager));

    static void ChooseShop(SceneLoadingState state)
    {
        if (state != SceneLoadingState.BeforeActivatingScene) return;

        if (CMSManager.TryGetHighestPriorityAvailableAtom<SlotReferenceCollection>(out var collection))
            CurrentShopSlots = collection;
    }
}
