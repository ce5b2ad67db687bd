using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class ShopPresetTests : ShopTest
{
    readonly EquipableItem fern, globe, chest;
    readonly SlotReference lid = new() { name = "slot_Lid" };

    public ShopPresetTests()
    {
        AddContent(lid);
        fern = AddItem("fern");
        globe = AddItem("globe");
        chest = AddItem("chest");
        foreach (var item in (EquipableItem[])[fern, globe, chest]) item.AddToOwnedSilent();
    }

    static ShopPresetManager Presets => ShopPresetManager.Instance;

    [Fact]
    public void A_layout_brings_its_things_back_to_their_places_and_removes_all_others()
    {
        fern.PlaceAt(left);
        var layout = Presets.CreatePresetForCurrentShop();
        fern.PlaceAt(right);
        globe.PlaceAt(left);

        layout.LoadThisToCurrent();
        Assert.Equal((fern, null), (left.GetItem(), right.GetItem()));

        List<SlotReference> changed = [];
        Slots.onSlotChanged += changed.Add;
        layout.LoadThisToCurrent();
        Assert.Empty(changed);
    }

    [Fact]
    public void A_thing_that_is_no_longer_owned_leaves_its_place_empty()
    {
        fern.PlaceAt(left);
        globe.PlaceAt(right);
        var layout = Presets.CreatePresetForCurrentShop();
        fern.RemoveFromOwned();

        layout.LoadThisToCurrent();

        Assert.Equal((null, globe), (left.GetItem(), right.GetItem()));
    }

    [Fact]
    public void What_stood_on_a_thing_that_is_gone_stays_in_the_tray()
    {
        chest.PlaceAt(left);
        chest.AddSubSlot(lid);
        globe.PlaceAt(lid);
        var layout = Presets.CreatePresetForCurrentShop();
        globe.PlaceAt(right);
        chest.RemoveSubSlot(lid);
        chest.RemoveFromOwned();

        layout.LoadThisToCurrent();

        Assert.False(globe.IsPlaced);
    }

    [Fact]
    public void Layouts_are_numbered_by_their_count_and_listed_by_name()
    {
        var first = Presets.CreatePresetForCurrentShop();
        Presets.CreatePresetForCurrentShop();
        first.DeleteThis();
        Presets.CreatePresetForCurrentShop().name = "@Harbour";
        Presets.CreatePresetForCurrentShop();

        Assert.Equal(["@Harbour", "Layout 2", "Layout 3"], Presets.GetListCleanAndOrdered().Select(one => one.name));
        Assert.Equal(3, ShopPresetManager.PresetCount);
    }

    [Fact]
    public void Layouts_are_counted_by_shop_and_vanish_with_it()
    {
        var cellar = new SlotReferenceCollection { name = "slots_Cellar" };
        AddContent(cellar);
        Presets.CreatePresetForCurrentShop();
        Presets.CreatePreset(cellar);
        Presets.CreatePreset(cellar);
        Assert.Equal((1, 2, 3), (Presets.GetPresetCountInShop(shop), Count(cellar), Count(null)));

        Reload(() => RemoveContent(cellar));
        Assert.Equal((0, 1), (Count(cellar), Count(null)));

        static float Count(SlotReferenceCollection? shop) =>
            new ShopPresetCount { shopReferenceCollection = shop }.GetPercentage(Date.Today);
    }

    [Fact]
    public void A_saved_layout_keeps_its_name_its_things_and_the_first_three_paints()
    {
        var painted = Enumerable.Range(0, 5).Select(static i => new SlotReference { name = $"wall{i}" }).ToArray();
        shop._slots = [left, .. painted];
        var colours = new ColorManager { name = ColorManager.PATH };
        foreach (var (i, slot) in painted.Index())
            colours.colorPairDictionary[slot] = new ColorPair { _color = new Colour(0, i / 4f, 0) };
        AddContent([colours, .. painted]);
        ColorManager.InitAsync();
        fern.PlaceAt(left);
        Presets.CreatePresetForCurrentShop().name = "<b>“Pim’s”</b> {0} $DogName";

        Reload();

        var layout = Presets.savedPresets.Single();
        Assert.Equal("<b>“Pim’s”</b> {0} $DogName", layout.name);
        Assert.Equal([(left, fern)], layout.loadableItems.Select(static pair => (pair.Key, pair.Value)));
        Assert.Equal([0, 0.25f, 0.5f], layout.trackedColors.Select(static colour => colour.G));
    }
}
