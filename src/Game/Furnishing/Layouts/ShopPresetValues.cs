using Framework;

namespace Game;

/// <summary>A dynamic number that counts the layouts that the player has kept of one shop, or of all shops.</summary>
public sealed class ShopPresetCount : DynamicFloat
{
    /// <summary>The shop whose layouts count. Without one, all do.</summary>
    [NotASource] public SlotReferenceCollection? shopReferenceCollection;

    /// <summary>Notifies whenever the player has kept or deleted a layout.</summary>
    internal static ChangeSource Changes => new(
        static changed => ShopPresetManager.OnPresetCountChanged += changed,
        static changed => ShopPresetManager.OnPresetCountChanged -= changed);

    protected override IEnumerable<IUpdatable> Sources => [Changes];

    protected override float Calculate(Date date) => Count(shopReferenceCollection);

    internal static int Count(SlotReferenceCollection? shop) =>
        ShopPresetManager.HasInstance ? ShopPresetManager.Instance.GetPresetCountInShop(shop) : 0;
}

/// <summary>A dynamic number that counts the layouts that the player has kept of the current shop.</summary>
public sealed class ShopPresetCountInCurrentShop : DynamicFloat
{
    static ChangeSource ShopChanges => new(
        static changed => ShopManager.OnShopChanged += changed,
        static changed => ShopManager.OnShopChanged -= changed);

    protected override IEnumerable<IUpdatable> Sources => [ShopPresetCount.Changes, ShopChanges];

    protected override float Calculate(Date date) => ShopPresetCount.Count(ShopManager.CurrentShopSlots);
}
