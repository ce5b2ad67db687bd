using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class CompositeEffectTests : GameTest
{
    readonly BoostableProperty crime = new() { name = "property_Crime", valueGetter = new GenreValue() };
    readonly BoostableProperty kids = new() { name = "property_Kids", valueGetter = new GenreValue() };
    readonly ScriptableToggle rain = new();
    readonly GameplayEffect carrier = new();

    [Fact]
    public void Combined_effects_start_and_stop_together_and_only_what_can_be_undone_is()
    {
        Inventory.Instance.money.Set(0);
        var both = new AndEffect { effects = [Boost(10), new HiddenEffect { effect = new AddMoney { amount = 5 } }] };

        both.Start(carrier);
        Assert.Equal((10, 5), (crime.GetValue(), Inventory.Instance.money.Value));

        both.Stop(carrier);
        Assert.Equal((0, 5), (crime.GetValue(), Inventory.Instance.money.Value));
        Assert.Equal($"{Boost(10).GetDescription(carrier)}<br>", both.GetDescription(carrier));
    }

    [Fact]
    public void A_combined_effect_that_ends_its_own_gameplay_effect_leaves_nothing_running()
    {
        var herring = new EquipableItem { name = "herring" };
        herring.AddToOwned();
        SpoilItem.itemSpoiled += _ => carrier.Dispose();
        carrier.iTriggerEffectPairs =
        [
            new TriggerEffectPair
            {
                effects = [new AndEffect { effects = [new SpoilItem { itemToSpoil = herring }, Boost(10)] }],
            },
        ];

        carrier.Start(this);

        Assert.False(herring.IsOwned);
        Assert.Empty(crime.Boosts);
    }

    [Fact]
    public void A_conditional_effect_keeps_to_its_choice_until_it_is_started_again()
    {
        var choice = new ConditionalEffect { condition = rain, ifEffect = Boost(10), elseEffect = Boost(3) };
        Action[] steps =
        [
            () => choice.Start(carrier), rain.ToggleState, () => choice.Start(carrier), rain.ToggleState,
            () => choice.Stop(carrier),
        ];

        var results = steps.Select(step =>
        {
            step();
            return (crime.GetValue(), choice.GetDescription(carrier));
        });

        string three = Boost(3).GetDescription(carrier), ten = Boost(10).GetDescription(carrier);
        Assert.Equal([(3, three), (3, three), (10, ten), (10, ten), (0, three)], results);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void A_nested_gameplay_effect_runs_once_and_ends_with_the_effect_that_holds_it(bool restarts, int starts)
    {
        int started = 0;
        GameplayEffect.startedEffect += _ => started++;
        var herring = new EquipableItem { name = "herring" };
        herring.gameplayEffect.iTriggerEffectPairs = [new TriggerEffectPair { effects = [Boost(10)] }];
        var nested = new AddGameplayEffect { _gameplayEffect = herring, disposeAndRestartWhenReInvoked = restarts };

        nested.Start(carrier);
        nested.Start(carrier);
        Assert.Equal((starts, 10), (started, crime.GetValue()));
        Assert.Equal($"{Boost(10).GetDescription(carrier)}.", nested.GetDescription(carrier));

        nested.Stop(carrier);
        Assert.Equal(0, crime.GetValue());
        Assert.Empty(GameplayEffect.activeEffects);
    }

    [Fact]
    public void A_boost_of_all_other_genres_spares_some_never_adds_up_and_follows_a_count()
    {
        CMSManager.BuildCMSTree([crime, kids]);
        var boost = new BoostAllOtherGenres { value = 5, notGenres = [Genre.Crime] };

        boost.Start(carrier);
        boost.Start(carrier);
        Assert.Equal((0, 5), (crime.GetValue(), kids.GetValue()));

        boost.SetMultiplier(3);
        boost.Reset(carrier);
        Assert.Equal(15, kids.GetValue());

        boost.Stop(carrier);
        Assert.Empty(kids.Boosts);
    }

    [Fact]
    public void A_label_follows_the_boosts_of_a_property()
    {
        var label = new Label();
        label.Add(new BoostablePropertyInspector(crime, label));
        World.Add(label);

        var boost = Boost(10);
        boost.Start(carrier);
        Play(0.01f);
        Assert.Equal("10", label.Text.Resolve(0));
    }

    BoostProperty Boost(float value) => new() { property = crime, value = value };
}
