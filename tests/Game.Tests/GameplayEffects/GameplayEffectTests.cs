using Framework;
using Xunit;

namespace Game.Tests;

public sealed class GameplayEffectTests : GameTest
{
    readonly BoostableProperty crime = new() { name = "Genre_Crime", valueGetter = new GenreValue() };
    readonly BoostableAttribute deck = new() { name = "property_Deck", hide = false };
    readonly ScriptableToggle rain = new();

    [Fact]
    public void A_gameplay_effect_runs_once_however_often_it_is_started()
    {
        var effect = Create(new TriggerEffectPair { effects = [Boost(10)] });

        effect.Start("fern");
        effect.Start("globe");
        Assert.Equal((10, "globe"), (crime.GetValue(), effect.source));
        Assert.Equal([effect], GameplayEffect.activeEffects);

        effect.Dispose();
        effect.Dispose();
        Assert.Empty(crime.Boosts);
        Assert.Empty(GameplayEffect.activeEffects);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Conditional_effects_run_exactly_while_their_condition_holds(bool asMechanism)
    {
        var pair = new TriggerEffectPair { effects = [Boost(10)] };
        if (asMechanism) pair.triggerMechanism = new WhileCondition { condition = rain };
        var effect = Create(
            asMechanism ? pair : new ConditionalTriggerEffectPair { conditional = rain, effectPair = pair });
        Action[] steps =
        [
            rain.ToggleState, () => effect.Start(this), rain.ToggleState, rain.ToggleState, effect.Dispose,
            rain.ToggleState, () => effect.Start(this), rain.ToggleState,
        ];

        var values = steps.Select(step =>
        {
            step();
            return crime.GetValue();
        });

        Assert.Equal([0, 10, 0, 10, 0, 0, 0, 10], values);
    }

    [Theory]
    [InlineData(Genre.Kids, 1, "When you sell Kids")]
    [InlineData(Genre.All, 2, "When you sell a book")]
    public void A_trigger_starts_its_effects_at_each_matching_sale_until_it_is_disposed(
        Genre genre, int starts, string description)
    {
        CMSManager.BuildCMSTree([new BoostableProperty { name = "property_MoneyPerBook" }]);
        var mechanism = new When { when = new OnSale { genre = genre } };
        var effect = Create(new TriggerEffectPair { triggerMechanism = mechanism, effects = [Boost(1)] });

        effect.Start(this);
        Inventory.Instance.SellBook(Genre.Kids, 1, out _);
        Inventory.Instance.SellBook(Genre.Fact, 1, out _);
        effect.Dispose();
        Inventory.Instance.SellBook(Genre.Kids, 1, out _);

        Assert.Equal((starts, description), (crime.GetValue(), mechanism.GetDescription()));
    }

    [Fact]
    public void A_boost_stacks_until_it_is_reset_or_stopped()
    {
        var boost = Boost(10);
        var effect = Create();

        boost.Start(effect);
        boost.Start(effect);
        Assert.Equal(20, crime.GetValue());

        boost.Reset(effect);
        Assert.Equal((0, true), (crime.GetValue(), boost.isActive));

        boost.Start(effect);
        Assert.Equal(10, crime.GetValue());

        boost.Stop(effect);
        Assert.Equal((0, false), (crime.GetValue(), boost.isActive));
    }

    [Fact]
    public void A_boost_for_each_of_something_follows_the_count_and_the_attributes()
    {
        GameState.SetInt("Things", 3);
        var count = new DynamicInFromFloat { floatSource = new GameStateInt { key = "Things" } };
        var effect = Create(new BoostPropertyFor { forProvider = count, boostPropertyEffect = [Boost(2)] });

        effect.Start(this);
        Assert.Equal(6, crime.GetValue());

        GameState.SetInt("Things", 5);
        Play(0.01f);
        Assert.Equal(10, crime.GetValue());

        new BoostProperty { property = deck, value = 50 }.Start(new());
        Assert.Equal((15, 1.5f), (crime.GetValue(), effect.GetModifiers()));

        effect.Dispose();
        GameState.SetInt("Things", 7);
        Play(0.01f);
        Assert.Empty(crime.Boosts);
    }

    [Fact]
    public void A_pair_that_ends_its_own_gameplay_effect_leaves_no_later_pair_running()
    {
        var effect = Create(
            new TriggerEffectPair { effects = [Boost(5), new EndItself(), Boost(7)] },
            new TriggerEffectPair { effects = [Boost(10)] });

        effect.Start(this);

        Assert.Empty(crime.Boosts);
    }

    [Fact]
    public void Effects_that_a_trigger_has_started_stay_though_they_end_their_own_gameplay_effect()
    {
        var bell = new ScriptableEvent();
        var effect = Create(new TriggerEffectPair
        {
            triggerMechanism = new When { when = new OnEvent { _eventReceiver = bell } },
            effects = [Boost(5), new EndItself(), Boost(7)],
        });

        effect.Start(this);
        bell.Invoke();

        Assert.Equal(12, crime.GetValue());
    }

    [Fact]
    public void The_tooltip_is_assembled_from_description_pairs_and_visible_attributes()
    {
        var inRain = new WhileCondition { condition = rain, conditionDescription = "Genre_Drama" };
        var effect = Create(
            new TriggerEffectPair { effects = [new AddBookShelves { shelfPartReferences = [new() { capacity = 8 }] }] },
            new TriggerEffectPair { triggerMechanism = inRain, effects = [Boost(10)] },
            new ConditionalTriggerEffectPair
            {
                conditional = rain, effectPair = new TriggerEffectPair { effects = [Boost(99)] },
            });
        effect.localizableName = "item_Bookcase3_Title";
        effect.attributes = [deck, new() { name = "property_Floor" }];

        Assert.Equal(
            new("Third bookcase",
                "Room for 8 books. They wait in storage while it is put away.<br><b>While Drama:</b><br>"
                + "Crime books sell 10 better.<br>Belongs to the Deck family."),
            effect.GetTooltipData());

        effect.hasDescription = true;
        effect.description = "item_Bookcase3_Description";
        Assert.StartsWith("The axle has been consulted.<br><br>Room", effect.GetTooltipData().Body);
    }

    [Fact]
    public void A_pair_whose_effects_say_nothing_leaves_no_heading_in_the_tooltip()
    {
        var hidden = new HiddenEffect { effect = Boost(10) };
        Effect[][] silent =
        [
            [], [hidden], [new CustomDescription { _localizedString = "Empty" }],
            [new AndEffect { effects = [new CustomDescription { _localizedString = "Empty" }] }],
        ];

        foreach (var effects in silent)
        {
            var inRain = new WhileCondition { condition = rain, conditionDescription = "Genre_Drama" };
            var effect = Create(
                new TriggerEffectPair { triggerMechanism = inRain, effects = effects },
                new BoostPropertyFor { forProvider = new DynamicInFromFloat(), forDescription = "Genre_Kids" });
            Assert.Equal("", effect.GetEffects());
        }
    }

    [Fact]
    public void What_content_says_about_a_mechanism_is_shown_even_if_its_effects_say_nothing()
    {
        var inRain = new WhileCondition
        {
            condition = rain, hasCustomDescription = true, customDescription = "Genre_Drama",
        };
        var effect = Create(new TriggerEffectPair
        {
            triggerMechanism = inRain, effects = [new HiddenEffect { effect = Boost(10) }],
        });
        Assert.Contains("Drama", effect.GetEffects());
    }

    [Theory]
    [InlineData("Ripe", "Ripe.")]
    [InlineData("Ripe.<br>", "Ripe.")]
    [InlineData("Ripe! ", "Ripe!")]
    [InlineData("Almost ripe…", "Almost ripe…")]
    [InlineData("<b>Ripe?</b>", "<b>Ripe?</b>")]
    [InlineData("“All ripe.”", "“All ripe.”")]
    [InlineData("<b>Pears</b>", "<b>Pears</b>.")]
    [InlineData("On it: pears<br>All ripe", "On it: pears.<br>All ripe.")]
    [InlineData("<b>In the sun:</b><br>Ripe.", "<b>In the sun:</b><br>Ripe.")]
    public void Each_line_of_an_effect_ends_with_one_mark(string said, string shown) =>
        Assert.Equal($"<br>{shown}", Create(new TriggerEffectPair { effects = [new Saying(said)] }).GetEffects());

    BoostProperty Boost(float value) => new() { property = crime, value = value };

    GameplayEffect Create(params ITriggerEffectPair[] pairs) =>
        new() { iTriggerEffectPairs = pairs, attributes = [deck] };

    sealed class Saying(string text) : Effect, IDescribable
    {
        public string GetDescription(GameplayEffect gameplayEffect) => text;

        protected override void ApplyEffect(GameplayEffect gameplayEffect) { }
    }

    sealed class EndItself : Effect
    {
        protected override void ApplyEffect(GameplayEffect gameplayEffect) => gameplayEffect.Dispose();
    }
}
