using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class ItemTests : ShopTest
{
    readonly Dictionary<char, BoostableAttribute> attributes =
        "ABCN".ToDictionary(static letter => letter, static letter => new BoostableAttribute { name = $"{letter}" });

    [Theory]
    [InlineData("AB", "AB", true)]
    [InlineData("AB", "A", false)]
    [InlineData("AB", "C", true)]
    [InlineData("AB", "CN", false)]
    [InlineData("", "", true)]
    public void A_slot_accepts_items_by_its_masks_and_none_while_locked(string required, string had, bool isAccepted)
    {
        left.andAttributes = Attributes(required);
        left.orAttributes = Attributes("C");
        left.notAttributes = Attributes("N");

        Assert.Equal(isAccepted, left.AttributesAreValid(Attributes(had)));

        Slots.Instance.lockedSlots.Add(left);
        Assert.False(left.AttributesAreValid(Attributes(had)));
    }

    [Fact]
    public void An_item_that_moves_evicts_the_occupant_and_keeps_its_effect_running()
    {
        var fern = AddItem("fern");
        var globe = AddItem("globe");
        fern.PlaceAt(left);
        globe.PlaceAt(right);
        List<SlotReference> changed = [];
        List<GameplayEffect> stopped = [];
        Slots.onSlotChanged += changed.Add;
        GameplayEffect.stoppedEffect += stopped.Add;

        fern.PlaceAt(right);
        fern.PlaceAt(right);

        Assert.Equal([right, right, left], changed);
        Assert.Equal([globe.gameplayEffect], stopped);
        Assert.Equal([right], fern.currentSlots);
        Assert.True(left.isFree);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 4)]
    public void An_effect_runs_in_the_current_shop_or_if_allowed_in_any(bool mustBeInShop, int capacityElsewhere)
    {
        var bookcase = AddItem("bookcase", new AddBookShelf { _shelfPartReference = low });
        bookcase.mustBeInShop = mustBeInShop;
        var cellar = new SlotReference();

        bookcase.PlaceAt(cellar);
        Assert.Equal(capacityElsewhere, Shelves.totalCapacity.Value);

        new SlotReferenceCollection { _slots = [cellar] }.SetAsCurrent();
        Assert.Equal(4, Shelves.totalCapacity.Value);

        bookcase.PlaceAt(null);
        Assert.Equal(0, Shelves.totalCapacity.Value);
    }

    [Fact]
    public void A_slot_that_an_item_brings_along_is_in_the_shop_only_while_the_item_is()
    {
        var top = new SlotReference();
        var chest = AddItem("chest");
        var fern = AddItem("fern", new BoostProperty { property = price, value = 5 });
        fern.PlaceAt(top);
        fern.AddSubSlot(left);          // a cycle must not hang the walk
        chest.PlaceAt(left);
        Assert.Equal(10, price.GetValue());

        chest.AddSubSlot(top);
        Assert.Equal(15, price.GetValue());
        Assert.Equal([left, top, right], shop.GetAllSubSlots());
        Assert.True(left.DoesAnySlotContainSlot(top));
        Assert.False(right.DoesAnySlotContainSlot(top));

        chest.RemoveFromAllSlots();
        Assert.False(shop.ContainsSlot(top));
        Assert.Equal(10, price.GetValue());
    }

    [Fact]
    public void Content_counts_items_by_where_they_stand()
    {
        SlotReference top = new(), cellar = new();
        var (chest, fern, globe) = (AddItem("chest"), AddItem("fern"), AddItem("globe"));
        chest.AddSubSlot(top);
        chest.PlaceAt(left);
        fern.PlaceAt(top);
        globe.PlaceAt(cellar);
        var annexe = new SlotReferenceCollection { _slots = [cellar] };

        ISlotCollectionSource[] sources =
        [
            new GetItemsInCurrentShop(),
            new GetAllCurrentlyEquippedItems(),
            new GetItemsInEquipableItem { _item = chest },
            new GetItemsInSlotReferenceCollection { slotReferenceCollection = annexe },
            new GetItemsInSlotReferenceCollection { slotReferenceCollection = annexe, mustBeInShop = false },
        ];
        Assert.Equal([2, 3, 1, 0, 1], sources.Select(Count));

        chest.RemoveFromAllSlots();
        Assert.Equal([0, 2, 0, 0, 1], sources.Select(Count));

        static float Count(ISlotCollectionSource source) =>
            new EquippedItemsWithAttribute { _slotCollectionSource = source }.currentValue;
    }

    [Theory]
    [InlineData(5, 2, "slot_Right")]
    [InlineData(2, 2, "slot_Left")]
    public void Only_force_evicts_and_takes_the_slot_of_whoever_cares_least(int first, int second, string taken)
    {
        foreach (int priority in (int[])[first, second])
        {
            var occupant = AddItem($"occupant{Slots.Instance.equipedItems.Count}");
            occupant.stayInPlacePriority = priority;
            occupant.PlaceAnywhereInShop();
        }
        var fern = AddItem("fern");

        fern.PlaceAnywhereInShop();
        Assert.False(fern.IsPlaced);

        fern.ForcePlaceAnywhereInShop();
        Assert.Equal(taken, fern.currentSlots.Single().name);
    }

    [Fact]
    public void An_item_in_two_slots_counts_for_each_slot_but_once_as_an_item_and_is_replaced_where_the_other_fits()
    {
        var paint = AddItem("paint");
        paint.onlyInOneSlot = false;
        paint.gameplayEffect.attributes = Attributes("A");
        paint.PlaceAt(left);
        paint.PlaceAt(right);

        Assert.Equal(2, ShopManager.EquipedItemsWithPropertyInSlots(attributes['A']));
        Assert.True(ShopManager.IsAnyPropertyInShop(attributes['A']));
        Assert.False(ShopManager.IsAnyPropertyInShop(attributes['B']));
        Assert.Equal(1, new EquippedItemsWithAttribute { properties = Attributes("AB") }.currentValue);

        left.andAttributes = Attributes("A");
        Assert.True(paint.TryReplaceWith(AddItem("fern")));
        Assert.Equal([left], paint.currentSlots);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_gained_item_is_recorded_once_and_announced_unless_it_comes_silently(bool notify)
    {
        var fern = AddItem("fern");
        int announced = 0;
        Slots.onAddedItemToOwned += _ => announced++;

        Slots.Instance.AddToOwned(fern, notify);
        Slots.Instance.AddToOwned("fern", notify: true);

        Assert.Equal((notify ? 1 : 0, notify), (announced, Newable<EquipableItem>.Instance.IsNew(fern)));
        Assert.True(fern.HasOccured(EquipableItem.OC_ADDED));
        Assert.Equal([fern], DayData.Today.ItemsGained.Items);

        fern.PlaceAt(left);
        Assert.Equal((true, true, left), GetRecord());
        fern.RemoveFromOwned();
        Assert.Equal((false, false, null), GetRecord());
        Assert.False(fern.IsOwned || fern.IsPlaced || Newable<EquipableItem>.Instance.IsNew(fern));

        (bool IsOwned, bool IsEquipped, SlotReference? Slot) GetRecord()
        {
            var slots = Slots.Instance;
            return (slots.IsItemOwned("fern"), slots.IsItemEquipped("fern"), slots.GetItemSlot(fern));
        }
    }

    [Fact]
    public void Unloading_stops_all_effects_and_loading_puts_back_the_items_that_still_exist()
    {
        var fern = AddItem("fern", new BoostProperty { property = price, value = 5 });
        var globe = AddItem("globe");
        fern.PlaceAt(left);
        globe.PlaceAt(right);

        Reload(() => RemoveContent(globe));
        Assert.Empty(GameplayEffect.activeEffects);
        Assert.Equal(10, price.GetValue());

        Slots.Instance.PlaceSlots();
        Assert.Equal(15, price.GetValue());
        Assert.True(right.isFree);
    }

    [Fact]
    public void Badges_follow_the_marks_that_they_stand_for()
    {
        var fern = AddItem("fern");
        var globe = AddItem("globe");
        globe.gameplayEffect.attributes = Attributes("A");
        string own = "", any = "", filtered = "";
        World.Add(new SceneObject
        {
            Components =
            [
                new NewableEquipableItem(fern) { onNew = () => own += "+", onNotNew = () => own += "-" },
                new NewableAnyNewEquipableItem { onNew = () => any += "+", onNotNew = () => any += "-" },
                new NewableAnyNewEquipableItemWithAttribute
                {
                    attribute = attributes['A'], onNew = () => filtered += "+", onNotNew = () => filtered += "-",
                },
            ],
        });

        fern.AddToOwned();
        Assert.Equal(("-+", "-+", "-"), (own, any, filtered));

        globe.AddToOwned();
        fern.SetNotNew();
        Assert.Equal(("-+-", "-+", "-+"), (own, any, filtered));

        globe.SetNotNew();
        Assert.Equal(("-+-", "-+-", "-+-"), (own, any, filtered));

        var marks = Newable<EquipableItem>.Instance;
        marks.Add(fern);
        marks.DisposeThis();
        Assert.False(marks.IsNew(fern));
        Assert.Equal(("-+-+", "-+-+", "-+-"), (own, any, filtered));        // nobody is told
    }

    [Fact]
    public void The_badge_of_an_event_shows_until_the_event_next_fires()
    {
        var bell = new ScriptableEvent { name = "event_Bell" };
        string shown = "";
        World.Add(new SceneObject
        {
            Components =
            [
                new ScriptableEventToggle { _event = bell, onNew = () => shown += "+", onNotNew = () => shown += "-" },
            ],
        });

        bell.AddToNew();
        Assert.Equal("-+", shown);

        bell.Invoke();
        Assert.Equal("-+-", shown);
        Assert.True(bell.HasOccured(AssetOccurrenceExtension.OC_NOT_NEW));
    }

    [Fact]
    public void Content_can_show_objects_while_something_is_new()
    {
        const string Calls = """ "onNew": "sign.Active true", "onNotNew": "sign.Active false" """;
        var anything = WrittenComponents.Attach<NewableAnyNewEquipableItem>(AddSign(), Calls);
        var plant = WrittenComponents.Attach<NewableAnyNewEquipableItemWithAttribute>(
            AddSign(), $""" "attribute": "property_Plant", {Calls} """,
            """{ "kind": "BoostableAttribute", "name": "property_Plant" },""");
        var bell = WrittenComponents.Attach<ScriptableEventToggle>(
            AddSign(), $""" "_event": "event_Bell", {Calls} """,
            """{ "kind": "ScriptableEvent", "name": "event_Bell" },""");
        Assert.Equal([false, false, false], GetShown());

        AddItem("globe").AddToOwned();
        Assert.Equal([true, false, false], GetShown());

        var fern = AddItem("fern");
        fern.gameplayEffect.attributes = [plant.attribute];
        fern.AddToOwned();
        bell._event.AddToNew();
        Assert.Equal([true, true, true], GetShown());

        static SceneObject AddSign() => World.Add(new SceneObject { Children = [new("sign")] });

        bool[] GetShown()
        {
            Component[] badges = [anything, plant, bell];
            return Array.ConvertAll(badges, static badge => badge.Object.Find("sign")!.Active);
        }
    }

    BoostableAttribute[] Attributes(string letters) => [.. letters.Select(letter => attributes[letter])];
}
