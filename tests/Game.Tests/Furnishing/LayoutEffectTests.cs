using Framework;
using Xunit;

namespace Game.Tests;

public sealed class LayoutEffectTests : ShopTest
{
    readonly EquipableItem fern, globe;

    public LayoutEffectTests()
    {
        fern = AddItem("fern");
        globe = AddItem("globe");
        fern.AddToOwned();
        globe.AddToOwned();
    }

    static ShopPresetManager Layouts => ShopPresetManager.Instance;

    [Theory]
    [InlineData("@ by the Harbour", "fern")]
    [InlineData("@Harbourside", "fern")]
    [InlineData("Harbour", "globe")]
    [InlineData("@harbour", "globe")]
    [InlineData("@ of another shop, Harbour", "globe")]
    public void The_last_layout_that_names_the_chosen_place_is_set_up(string name, string placed)
    {
        AddContent(new LocationTemplate
        {
            name = "location_Harbour", scene = "Harbour", title = "location_Harbour_Title",
        });
        GameState.Instance.selectedLocation = "location_Harbour";
        Keep("@Harbour", globe);
        Keep(name, fern);
        if (name.Contains("another"))
            Layouts.savedPresets[^1].targetSlotReferenceCollection = new SlotReferenceCollection();

        new AutoLoadPreset().Start(new());

        Assert.Equal(placed, left.GetItem()?.name);
    }

    [Theory]
    [InlineData(true, "fern globe")]
    [InlineData(false, "globe globe")]
    public void An_item_is_put_into_the_saved_layouts_but_not_into_the_shop(bool onlyPlaceIfSlotIsEmpty, string items)
    {
        Keep("A", fern);
        Keep("B", null);

        var effect = new TryAddInShopPreset
        {
            _slotReference = left, _item = globe, onlyPlaceIfSlotIsEmpty = onlyPlaceIfSlotIsEmpty,
        };
        effect.Start(new());
        effect.Start(new());

        Assert.Equal(items, string.Join(' ', Layouts.savedPresets.Select(layout => layout.loadableItems[left].name)));
        Assert.True(left.isFree);
    }

    [Theory]
    [InlineData(true, "slot_Left")]
    [InlineData(false, "slot_Right")]
    public void An_item_is_not_put_into_two_slots_of_one_layout(bool onlyPlaceIfSlotIsEmpty, string slot)
    {
        Keep("A", globe);

        new TryAddInShopPreset
        {
            _slotReference = right, _item = globe, onlyPlaceIfSlotIsEmpty = onlyPlaceIfSlotIsEmpty,
        }.Start(new());

        Assert.Equal(slot, Layouts.savedPresets[0].loadableItems.Single().Key.name);
    }

    void Keep(string name, EquipableItem? item)
    {
        item?.PlaceAt(left);
        Layouts.CreatePresetForCurrentShop().name = name;
        left.Clear();
    }
}
