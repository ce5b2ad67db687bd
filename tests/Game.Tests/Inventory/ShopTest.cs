using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Base class of tests of the shop's rules: small made-up content and a run without books or money.</summary>
public abstract class ShopTest : GameTest
{
    protected readonly BoostableProperty price = new()
    {
        name = "property_MoneyPerBook", valueGetter = new PercentileValue { basePercent = 10 },
    };

    protected readonly ShelfPartReference low = new() { name = "shelf_Low", capacity = 4 };
    protected readonly ShelfPartReference high = new() { name = "shelf_High", capacity = 4, height = 2 };
    protected readonly SlotReference left = new() { name = "slot_Left" }, right = new() { name = "slot_Right" };
    protected readonly SlotReferenceCollection shop = new() { name = "slots_Shop" };

    readonly List<Asset> content = [];

    protected ShopTest()
    {
        shop._slots = [left, right];
        AddContent(price, low, high, left, right, shop);
        shop.SetAsCurrent();
        TestShop.Store();
        Stock.money.Set(0);
        DayData.Today.MoneySpent = 0;
    }

    protected static Inventory Stock => Inventory.Instance;
    protected static ShelfManager Shelves => Stock.shelfManager;

    protected static int Stored(Genre genre) => Stock.storage[(int)genre];

    /// <summary>Writes a shelf as one letter a position: the genre's initial, or "." where it is empty.</summary>
    protected static string Layout(ShelfPartReference part) =>
        string.Concat(part.ShelfData!.distribution.Select(static genre => genre.IsReal() ? $"{genre}"[0] : '.'));

    protected void AddContent(params Asset[] assets)
    {
        content.AddRange(assets);
        CMSManager.BuildCMSTree(content);
    }

    protected void RemoveContent(Asset asset)
    {
        content.Remove(asset);
        CMSManager.BuildCMSTree(content);
    }

    protected EquipableItem AddItem(string name, params Effect[] effects)
    {
        var item = new EquipableItem { name = name };
        item.gameplayEffect.iTriggerEffectPairs = [new TriggerEffectPair { effects = effects }];
        AddContent(item);
        item.Setup();
        return item;
    }

    /// <summary>Saves the run as text, unloads it, and loads that text. No item is put back into its slot.</summary>
    /// <param name="between">Runs while no run is loaded.</param>
    protected static void Reload(Action? between = null)
    {
        var save = SaveJson.Read<GameSave>(GameSave.Instance!.Capture().ToText())!;
        GameSave.Instance.Dispose();
        between?.Invoke();
        if (!Task.Run(() => save.TryDeserialize(isStrict: true)).Result) throw new InvalidDataException("not loaded");
    }
}
