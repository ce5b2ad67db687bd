using Framework;

namespace Game;

/// <summary>The changes of items, slots and the shop that conditions and values can list as their sources.</summary>
static class ItemChanges
{
    /// <summary>The player has gained or lost an item.</summary>
    public static ChangeSource Ownership => new(
        static changed => Slots.onOwnedItemsChanged += changed,
        static changed => Slots.onOwnedItemsChanged -= changed);

    /// <summary>Any item has entered or left a slot, or the current shop or its slots have changed.</summary>
    public static ChangeSource Placement => new(
        static changed =>
        {
            EquipableItem.onEquipp += changed;
            EquipableItem.onUnEquipp += changed;
            ShopManager.OnShopChanged += changed;
        },
        static changed =>
        {
            EquipableItem.onEquipp -= changed;
            EquipableItem.onUnEquipp -= changed;
            ShopManager.OnShopChanged -= changed;
        });
}
