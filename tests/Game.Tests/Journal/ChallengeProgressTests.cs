using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the kinds of progress that count what stands in the shop, or what another kind counts.</summary>
public sealed class ChallengeProgressTests : ShopTest
{
    readonly BoostableAttribute plant = new() { name = "plant" };

    static IChallengeProgressProvider Pears => new GameStateIntProgress { valueName = "Pears", total = 5 };

    public static TheoryData<IChallengeProgressProvider, int, string, bool> Wrapped => new()
    {
        { Pears, 7, "5 / 5", true },
        { new EmptyChallengeProgress { total = 5 }, 7, "0 / 5", false },
        { new CustomTotal { challengeProgressProvider = Pears }, 2, "2 / 3", false },
        { new CustomTotal { challengeProgressProvider = Pears }, 3, "3 / 3", true },
        { new ClampProgress { challengeProgressProvider = Pears }, 7, "3 / 5", false },
        { new ClampProgress { challengeProgressProvider = Pears, minProgress = 1 }, 0, "1 / 5", false },
        { new ConditionalChallengeProgressProvider { challengeProgressProvider = Pears }, 4, "4 / 5", false },
        {
            new ConditionalChallengeProgressProvider
            {
                challengeProgressProvider = Pears, condition = (Condition)false,
            },
            7, "0 / 5", false
        },
        { new MultipleChallengeProgressProviders { progressProviders = [Pears, Pears] }, 4, "8 / 10", false },
        {
            new ChallengeProgressCollection
            {
                _progressProviders = [Pears, new CustomTotal { total = 9 }], comparison = CollectionComparison.Any,
            },
            5, "14 / 14", true
        },
    };

    [Theory]
    [MemberData(nameof(Wrapped), DisableDiscoveryEnumeration = true)]
    public void Progress_that_another_kind_counts_is_limited_added_up_or_given_another_total(
        IChallengeProgressProvider progress, int pears, string counter, bool isComplete)
    {
        DeclaredVariables.InScripts = new Dictionary<string, object> { ["Pears"] = 0 };
        GameState.SetInt("Pears", pears);
        Assert.Equal((counter, isComplete), (progress.GetCounterText(completed: false), progress.IsComplete()));
    }

    [Fact]
    public void Placed_items_move_the_counter_and_complete_the_challenge_when_it_next_begins_to_count()
    {
        var annexe = new SlotReference { name = "slot_Annexe" };
        var garden = new SlotReferenceCollection { name = "slots_Garden", _slots = [left, annexe] };
        AddContent(annexe, garden);
        PlacedItemProgress[] kinds =
        [
            new ItemsWithPropertyEquippedCondition { property = plant, total = 2 },
            new ItemsWithPropertyEquippedCondition { property = plant, total = 2, inCurrentShop = false },
            new ItemsWithPropertyEquippedInSlotsCondition
            {
                property = plant, total = 2, slotReferenceCollection = garden,
            },
            new ItemsWithPropertyEquippedInSlotsCondition
            {
                property = plant, total = 2, slotReferenceCollection = garden, mustBeInShop = false,
            },
        ];
        int[] changes = new int[kinds.Length];
        int completions = 0;
        for (int i = 0; i < kinds.Length; i++)
        {
            int kind = i;
            kinds[i].Setup(() => changes[kind]++, () => completions++);
        }

        foreach (var slot in (SlotReference[])[left, right, annexe]) AddPlant($"fern_{slot.name}").PlaceAt(slot);
        AddItem("globe");
        Assert.Equal([2, 3, 1, 2], kinds.Select(static kind => kind.GetProgress()));
        Assert.All(changes, static count => Assert.True(count >= 3));
        Assert.Equal(0, completions);
        Assert.Equal([true, true, false, true], kinds.Select(static kind => kind.IsComplete()));

        foreach (var kind in kinds) kind.Dispose();
        int[] before = [.. changes];
        left.Clear();
        Assert.Equal(before, changes);
    }

    [Fact]
    public void The_shop_is_sold_out_when_as_many_books_were_sold_today_as_its_shelves_hold()
    {
        var isMarketDay = new ScriptableToggle();
        var challenge = new Challenge
        {
            name = "challenge_SoldOut",
            title = "",
            challengeProgressProvider = new SoldOutProgressTrigger { conditional = isMarketDay },
        };
        challenge.SetActive();
        Assert.False(challenge.IsCompleted);            // without shelves there is nothing to sell out

        Shelves.AddShelf(low);
        Shelves.AddGenreToShelves(Genre.Crime, 4);
        Sell(1);
        Assert.Equal("0 / 4", challenge.GetCounterText());
        isMarketDay.SetState(true);
        Assert.Equal("1 / 4", challenge.GetCounterText());

        Sell(2);
        Assert.False(challenge.IsCompleted);
        Sell(1);
        Assert.True(challenge.IsCompleted);

        static void Sell(int books)
        {
            for (int i = 0; i < books; i++) Stock.SellBook(Genre.Crime, 1, out _);
        }
    }

    [Fact]
    public void A_sold_out_shop_is_reported_once_also_to_somebody_who_has_listened_before()
    {
        var progress = new SoldOutProgressTrigger();
        progress.Setup(static () => { }, static () => { });
        progress.Dispose();
        int reports = 0;
        progress.Setup(static () => { }, () => reports++);

        Shelves.AddShelf(low);
        Shelves.AddGenreToShelves(Genre.Crime, 4);
        for (int i = 0; i < 4; i++) Stock.SellBook(Genre.Crime, 1, out _);
        Assert.Equal(1, reports);
    }

    [Fact]
    public void What_still_holds_when_a_run_is_loaded_is_not_counted_again()
    {
        var rain = new ScriptableToggle { name = "toggle_Rain" };
        var progress = new ChallengeProgressTriggerCondition
        {
            id = "Rain", total = 3, triggerMechanism = new When { when = new OnConditional { conditional = rain } },
        };
        var challenge = new Challenge { name = "challenge_Rain", title = "", challengeProgressProvider = progress };
        AddContent(rain, challenge);
        rain.SetState(true);
        challenge.SetActive();
        Reload();
        Assert.Equal(1, challenge.Progress);

        rain.SetState(false);
        rain.SetState(true);
        Assert.Equal(2, challenge.Progress);
    }

    [Fact]
    public void A_stamp_that_is_earned_when_a_run_is_loaded_counts_for_a_challenge_that_collects_stamps()
    {
        var garden = new Challenge
        {
            name = "challenge_Garden", title = "",
            challengeProgressProvider = new ItemsWithPropertyEquippedCondition
            {
                property = plant, total = 1, inCurrentShop = false,
            },
        };
        var stamp = new OccurrenceReference { _asset = garden, occurrenceAction = Challenge.OC_STAMP_COLLECTED };
        var progress = new ChallengeProgressTriggerCondition
        {
            id = "Stamps", total = 3, triggerMechanism = new When { when = new OnOccurence { _eventReceiver = stamp } },
        };
        var album = new Challenge { name = "challenge_Album", title = "", challengeProgressProvider = progress };
        AddContent(garden, album);
        album.SetActive();
        garden.SetActive();
        AddPlant("fern").PlaceAt(left);

        Reload();
        Assert.Equal((true, 1), (garden.WasStampCollected, album.Progress));
    }

    EquipableItem AddPlant(string name)
    {
        var item = AddItem(name);
        item.gameplayEffect.attributes = [plant];
        return item;
    }
}
