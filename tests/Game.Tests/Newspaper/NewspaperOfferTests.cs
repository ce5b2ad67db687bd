using Engine;
using Framework;
using Xunit;
using static Game.DepreciationBehavior;
using static Game.PurchasableObjectTemplate;

namespace Game.Tests;

/// <summary>Tests the rules by which offers appear, are priced, age, and are sold.</summary>
public sealed class NewspaperOfferTests : ShopTest
{
    readonly Character paper = new() { name = "char_Newspaper" }, sailor = new() { name = "char_Sailor" };

    public NewspaperOfferTests() => Date.Today.SetDate(new(30));

    static ShopSystemData Shops => ShopSystemData.Instance;

    public static TheoryData<string, DepreciationBehavior, int, int, bool> Ageing => new()
    {
        { "on its first night, by the die", new Daily(), 1, 30, true },
        { "on its first night, by the die", new Daily(), 2, 30, true },
        { "by the die", new Daily(), 3, 25, false },
        { "after its last day", new Daily { maxDays = 0 }, 6, 30, true },
        { "by its condition", new DailyRemoveCondition { removalCondition = new() }, 6, 30, true },
        { "by the die", new DailyRemoveCondition { removalCondition = (Condition)false }, 6, 25, false },
        { "at once", new Immediate(), 6, 30, true },
        { "never", new None(), 6, 30, false },
        { "with its season", new Monthly(), 6, 30, false },
        { "with no price", new ReduceIf { reduction = 40 }, 6, 0, false },
        { "always", new RemoveIf(), 6, 30, true },
        { "cheaper", new Conditionally { valueDepreciation = 4, removeCondition = (Condition)false }, 6, 26, false },
        { "in both ways", new And { behaviors = [new ReduceIf(), new Immediate()] }, 6, 25, true },
    };

    [Theory]
    [InlineData(1, 50, 15, 5)]          // too few: the first genre makes up for it
    [InlineData(6, 50, 16, 5)]
    [InlineData(6, 20, 16, 4)]          // too many: the last genre has to do without
    public void A_box_has_as_many_books_as_its_dice_and_limits_say(int roll, ushort max, int fantasy, int crime)
    {
        var box = new PurchasableBookBooster
        {
            title = "", description = "",
            maxBookCount = max,
            boosterElements =
            [
                new() { genre = Genre.Fantasy, baseAmount = 10, additionalD6 = 1 },
                new() { genre = Genre.Crime, baseAmount = 5 },
            ],
        };
        Rng.Source = new LoadedDie(roll);
        int[] books = box.Open();

        Assert.Equal((fantasy, crime), (books[(int)Genre.Fantasy], books[(int)Genre.Crime]));
        Assert.Equal(fantasy + crime, books.Sum());
        Assert.Equal(10, new BoosterElement { baseAmount = 10, additionalD6 = 1, d6Modificator = -7 }.Open());
    }

    [Theory]
    [InlineData(TypeRequirement.Any, true, true)]
    [InlineData(TypeRequirement.Daily, true, false)]
    [InlineData(TypeRequirement.NotDaily, false, true)]
    public void A_slot_takes_what_ages_as_it_requires(TypeRequirement requirement, bool takesDaily, bool takesMonthly)
    {
        var slot = new SlotAvailabilityData(paper, requirement);

        Assert.Equal(takesDaily, Offer("box", new DailyRemoveCondition()).AllowedIn(slot));
        Assert.Equal(takesMonthly, Offer("thing", new Monthly()).AllowedIn(slot));
        Assert.False(Offer("box", new Daily()).AllowedIn(slot with { character = sailor }));
    }

    [Fact]
    public void An_offer_can_be_limited_to_characters_and_conditions()
    {
        var toggle = new ScriptableToggle();
        var rule = new PurchasableSlotAvailabilityBehavior.AnyBehavior
        {
            _behaviors =
            [
                new PurchasableSlotAvailabilityBehavior.AnyOfCharacters { _characters = [sailor] },
                new PurchasableSlotAvailabilityBehavior.ConditionalBehavior
                {
                    _conditional = toggle, _availabilityBehavior = new PurchasableSlotAvailabilityBehavior.Any(),
                },
            ],
        };

        Assert.True(rule.IsAvailableIn(new(sailor, TypeRequirement.Any)));
        Assert.False(rule.IsAvailableIn(new(paper, TypeRequirement.Any)));

        toggle.SetState(true);
        Assert.True(rule.IsAvailableIn(new(paper, TypeRequirement.Any)));
    }

    [Fact]
    public void An_offer_appears_with_a_text_and_its_condition_in_one_slot_at_a_time_until_it_is_owned()
    {
        var fern = AddItem("item_Fern");
        var offer = AddOffer(CreateOffer(fern));
        Assert.True(offer.IsAvailable);

        offer.title = "offer_Nothing_Title";
        Assert.False(offer.IsAvailable);

        offer.title = "New";
        offer.useCondition = true;
        offer.condition = (Condition)false;
        Assert.False(offer.IsAvailable);

        offer.useCondition = false;
        offer.onlyOneSaleInstanceAtATime = true;
        Shops.Fill(Shops.GetOrCreate("A"), offer);
        Assert.False(offer.IsAvailable);

        offer.onlyOneSaleInstanceAtATime = false;
        fern.AddToOwned();
        Assert.False(offer.IsAvailable);
    }

    [Theory]
    [MemberData(nameof(Ageing))]
    public void An_offer_gets_cheaper_or_leaves(
        string how, DepreciationBehavior ageing, int roll, int price, bool leaves)
    {
        var offer = PutOnSale(Offer("offer", ageing));
        Date.Today.Add(1);
        Rng.Source = new LoadedDie(roll);
        offer.Depreciate();

        Assert.True((price, leaves) == (offer.currentCost, offer.shouldRemove), how);
    }

    [Theory]
    [InlineData(25, 12)]
    [InlineData(35, 18)]
    [InlineData(15, 8)]
    public void A_price_is_modified_step_by_step_and_rounds_halves_to_even(ushort price, int expected)
    {
        var offer = Offer("offer", new None());
        offer.initialPrices = [price];
        offer.priceModifier = new MultiplePriceModifiers
        {
            modifiers =
            [
                new ConditionalPriceModifier { condition = (Condition)false, modifier = new AdjustPriceStatic() },
                new AdjustPriceDynamic { value = 0.5f, mathOperation = MathOperation.Multiply },
            ],
        };

        Assert.Equal(expected, offer.GetInitialPrice());
    }

    [Fact]
    public void A_locked_price_lasts_to_the_end_of_its_last_day_and_through_a_save()
    {
        var offer = AddOffer(Offer("offer", new None()));
        offer.priceModifier = new LockPriceFor();
        Assert.Equal(30, offer.GetInitialPrice());

        offer.initialPrices = [70];
        Reload();
        Date.Today.Add(5);
        Assert.Equal(30, offer.GetInitialPrice());

        Date.Today.Add(1);
        Assert.Equal(70, offer.GetInitialPrice());
    }

    [Fact]
    public void An_offer_whose_price_falls_below_0_can_be_saved_and_pays_the_player()
    {
        var offer = AddOffer(Offer("offer", new None()));
        offer.priceModifier = new AdjustPriceStatic { mathOperation = MathOperation.Subtract, value = 40 };
        PutOnSale(offer);
        Reload();

        Shops.slotDatas["offer"].instance!.Purchase();
        Assert.Equal(10, Stock.money.Value);
    }

    [Fact]
    public void A_day_change_empties_the_slots_of_sold_and_expired_offers_only()
    {
        var stays = AddOffer(Offer("stays", new None()));
        var expires = AddOffer(Offer("expires", new Immediate()));
        var sells = AddOffer(Offer("sells", new None()));
        var vanishes = AddOffer(Offer("vanishes", new None()));
        foreach (var offer in (PurchasableObjectTemplate[])[stays, expires, sells, vanishes]) PutOnSale(offer);
        Shops.GetOrCreate("Newspaper");
        Shops.slotDatas["sells"].instance!.Purchase();

        RemoveContent(vanishes);
        Reload();
        Shops.UpdateDay();

        Assert.Equal(["stays"], Shops.slotDatas.Keys);
        Assert.True(expires.HasOccured(OC_REMOVED_FROM_SALE_NO_PURCHASE));
        Assert.False(sells.HasOccured(OC_REMOVED_FROM_SALE_NO_PURCHASE));
        Assert.True(sells.HasOccured(OC_PURCHASED));
    }

    [Fact]
    public void What_the_player_gets_elsewhere_is_sold_in_every_shop()
    {
        var fern = AddItem("item_Fern");
        var park = new LocationTemplate { name = "location_Park", scene = "Park" };
        var thing = PutOnSale(AddOffer(CreateOffer(fern)));
        var pitch = PutOnSale(AddOffer(new PurchasableLocationTemplate
        {
            name = "offer_Park", title = "", description = "", location = park,
        }));

        fern.AddToOwned();
        Stock.AddLocation(park);
        Assert.True(thing.bought && pitch.bought);

        Shops.UpdateDay();
        Assert.Empty(Shops.slotDatas);
    }

    [Fact]
    public void An_offer_says_since_when_it_has_been_in_the_paper()
    {
        var offer = PutOnSale(Offer("offer", new None()));
        List<string> texts = [];
        for (int day = 0; day < 3; day++)
        {
            texts.Add(offer.DateText());
            Date.Today.Add(1);
        }

        Assert.Equal(["Today", "Yesterday", "The 3<sup>rd</sup>"], texts);
    }

    [Fact]
    public void A_purchased_item_is_placed_in_its_slot_in_place_of_another_only_if_forced()
    {
        var fern = AddItem("item_Fern");
        var globe = AddItem("item_Globe");
        globe.PlaceAt(left);
        var offer = CreateOffer(fern);
        offer.tryPlaceWhenPurchased = true;
        offer.slotTarget = left;

        offer.TryPlace();
        Assert.Equal(globe, left.GetItem());

        offer.forcePlaceWhenPurchased = true;
        offer.TryPlace();
        Assert.Equal(fern, left.GetItem());

        offer.slotTarget = null;
        offer.item = globe;
        offer.TryPlace();
        Assert.Equal(globe, right.GetItem());
    }

    [Fact]
    public void A_gift_that_nobody_shows_arrives_at_once_and_else_before_the_next_save()
    {
        var box = AddOffer(Offer("box", new None()));
        box.GiftInstance();
        Assert.Equal(20, Stored(Genre.Kids));

        onGifted += static gift => gift.IsRevealPending = true;
        box.GiftInstance();
        Assert.Equal(20, Stored(Genre.Kids));

        Reload();
        Assert.Equal(40, Stored(Genre.Kids));
        Assert.Equal(0, Stock.money.Value);
    }

    static PurchasableBookBooster Offer(string name, DepreciationBehavior ageing) => new()
    {
        name = name, title = "New", description = "New", visualizations = [new()], depreciationBehavior = ageing,
        boosterElements = [new() { genre = Genre.Kids }],
    };

    static PurchasableEquipableItem CreateOffer(EquipableItem item) =>
        new() { name = "offer_Fern", title = "", description = "", item = item };

    static PurchasableObjectInstance PutOnSale(PurchasableObjectTemplate offer)
    {
        var slot = Shops.GetOrCreate(offer.name);
        Shops.Fill(slot, offer);
        return slot.instance!;
    }

    T AddOffer<T>(T offer) where T : PurchasableObjectTemplate
    {
        offer.title = "New";
        offer.description = "New";
        AddContent(offer);
        return offer;
    }

    /// <summary>A random generator whose dice always show the same number.</summary>
    sealed class LoadedDie(int roll) : Random
    {
        public override int Next(int minValue, int maxValue) => Math.Clamp(roll, minValue, maxValue - 1);
    }
}
