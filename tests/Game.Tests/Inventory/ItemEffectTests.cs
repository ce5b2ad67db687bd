using Framework;
using Xunit;

namespace Game.Tests;

public sealed class ItemEffectTests : ShopTest
{
    readonly EquipableItem fern, globe;
    readonly GameplayEffect carrier = new();

    public ItemEffectTests()
    {
        fern = AddItem("fern");
        globe = AddItem("globe");
    }

    public static TheoryData<Func<EquipableItem, SlotReference, AddItem>, string, string> Gifts => new()
    {
        { (item, _) => new() { _item = item, addToOwned = true }, "owned", "owned" },
        { (item, _) => new() { _item = item, addToOwned = true, removeOnStop = true }, "owned", "" },
        { (item, slot) => new() { _item = item, slotToPlaceItAt = slot }, "slot_Right", "slot_Right" },
        { (item, slot) => new() { _item = item, slotToPlaceItAt = slot, removeOnStop = true }, "slot_Right", "" },
        {
            (item, slot) => new() { _item = item, slotToPlaceItAt = slot, forcePlace = true, removeOnStop = true },
            "slot_Left", ""
        },
    };

    [Theory]
    [MemberData(nameof(Gifts))]
    public void A_gift_goes_where_it_should_and_is_taken_back_only_if_asked(
        Func<EquipableItem, SlotReference, AddItem> create, string started, string stopped)
    {
        var gift = create(fern, right);

        gift.Start(carrier);
        gift.Start(carrier);
        Assert.Equal(started, Describe());

        gift.Stop(carrier);
        Assert.Equal(stopped, Describe());

        string Describe() => fern.IsOwned ? "owned" : string.Join(' ', fern.currentSlots.Select(slot => slot.name));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void What_the_player_had_before_is_not_taken_back(bool hadItBefore, bool reloads)
    {
        var gift = Create();
        if (hadItBefore) fern.AddToOwned();

        gift.Start(carrier);
        if (reloads)
        {
            Reload();
            gift = Create();
            gift.Resume(carrier);
        }

        gift.Stop(carrier);
        Assert.Equal(hadItBefore, fern.IsOwned);

        AddItem Create() => new() { _item = fern, addToOwned = true, removeOnStop = true };
    }

    [Fact]
    public void A_gift_that_a_loaded_run_places_again_does_not_stand_in_two_slots()
    {
        var table = new SlotReference { name = "slot_Table" };
        AddContent(table);
        var crate = AddItem("crate", new AddItem { _item = fern, slotToPlaceItAt = left });
        crate.PlaceAt(right);
        fern.PlaceAt(table);

        Reload();
        Slots.Instance.PlaceSlots();

        Assert.Equal([left], fern.currentSlots);
        Assert.Equal([right, left], Slots.Instance.equipedItems.Keys);
    }

    [Fact]
    public void A_spoilt_item_is_announced_while_the_player_still_has_it()
    {
        fern.AddToOwned();
        fern.PlaceAt(left);
        List<(EquipableItem, bool)> announced = [];
        SpoilItem.itemSpoiled += item => announced.Add((item, item.IsOwned && item.IsPlaced));

        new SpoilItem { itemToSpoil = fern }.Start(carrier);

        Assert.Equal([(fern, true)], announced);
        Assert.False(fern.IsOwned || fern.IsPlaced);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_removed_item_leaves_the_shop_and_if_asked_the_player(bool alsoRemoveFromOwned)
    {
        fern.AddToOwned();
        fern.PlaceAt(left);

        new RemoveItem { _item = fern, alsoRemoveFromOwned = alsoRemoveFromOwned }.Start(carrier);

        Assert.Equal((false, !alsoRemoveFromOwned), (fern.IsPlaced, fern.IsOwned));
    }

    [Fact]
    public void A_locked_slot_is_emptied_and_accepts_nothing_until_it_is_unlocked()
    {
        fern.PlaceAt(left);
        var locked = new LockSlot { slotReference = left };

        locked.Start(carrier);
        Assert.False(fern.IsPlaced || globe.CanBePlacedAt(left));

        locked.Stop(carrier);
        Assert.True(left.isFree && globe.CanBePlacedAt(left));
    }

    [Fact]
    public void One_slot_or_all_of_a_shop_can_be_cleared()
    {
        fern.PlaceAt(left);
        globe.PlaceAt(right);

        new ClearSlot { slot = left }.Start(carrier);
        Assert.Equal((false, true), (fern.IsPlaced, globe.IsPlaced));

        new ClearSlotCollection { collection = shop }.Start(carrier);
        Assert.False(globe.IsPlaced);
    }

    [Fact]
    public void What_stands_in_a_slot_is_described()
    {
        globe.gameplayEffect.iTriggerEffectPairs =
            [new TriggerEffectPair { effects = [new CustomDescription { _localizedString = "Genre_Travel" }] }];
        globe.gameplayEffect.name = "globe";
        var description = new DescribeNestedSlot { slot = left };
        Assert.Equal("On it: None<br>", description.GetDescription(carrier));

        globe.PlaceAt(left);
        Assert.Equal("On it: globe<br>Travel.", description.GetDescription(carrier));
    }
}
