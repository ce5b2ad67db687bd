using Xunit;

namespace Game.Tests;

public sealed class AddSlotTests : ShopTest
{
    readonly SlotReference top = new() { name = "slot_Top" };
    readonly EquipableItem chest, globe;

    public AddSlotTests()
    {
        AddContent(top);
        chest = AddItem("chest", new AddSlot { slotReference = top });
        globe = AddItem("globe", new AddBookShelf { _shelfPartReference = low });
        globe.AddToOwned();
    }

    [Fact]
    public void A_slot_comes_and_goes_with_its_item_and_so_does_what_stands_in_it()
    {
        int changes = 0;
        shop.OnSlotsChanged += () => changes++;

        chest.PlaceAt(left);
        globe.PlaceAt(top);
        Assert.True(shop.ContainsSlot(top) && low.IsInInventory && changes > 0);

        chest.PlaceAt(right);
        Assert.Same(globe, top.GetItem());

        changes = 0;
        chest.RemoveFromAllSlots();
        Assert.False(shop.ContainsSlot(top) || globe.IsPlaced || low.IsInInventory || changes == 0);
        Assert.Empty(chest.addedSlots);

        chest.PlaceAt(left);
        Assert.True(top.GetItem() == globe && low.IsInInventory);
    }

    [Theory]
    [InlineData("sold")]
    [InlineData("moved")]
    [InlineData("replaced by a layout")]
    public void What_has_gone_elsewhere_does_not_return_with_the_slot(string fate)
    {
        chest.PlaceAt(left);
        globe.PlaceAt(top);
        chest.RemoveFromAllSlots();

        if (fate == "sold") globe.RemoveFromOwned();
        else if (fate == "moved") globe.PlaceAt(right);
        else AddSlot.ResetCachedSlots();
        chest.PlaceAt(left);

        Assert.True(shop.ContainsSlot(top) && top.isFree);
    }

    [Fact]
    public void Only_an_item_can_bring_along_a_slot() => Assert.Contains(
        "isn't placed on an Equipable item",
        CaptureLog(() => new AddSlot { slotReference = top }.Start(new())));
}
