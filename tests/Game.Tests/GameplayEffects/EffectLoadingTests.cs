using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what becomes of running gameplay effects when a run is saved and loaded.</summary>
public sealed class EffectLoadingTests : IDisposable
{
    readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_loaded_run_keeps_its_boosts_and_is_neither_paid_nor_counted_again()
    {
        Assert.Equal((25, 5), StartEffectWithTheRun());

        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        game.Click("Escape").Click("Menu_To_Menu").Until(static () => GameSave.Instance is null);
        Assert.Equal((0, 5), StartEffectWithTheRun());
        Assert.Equal(1, GameState.GetInt("Times"));
    }

    /// <summary>
    /// Goes on with the start-up, and lets it start an effect like those of things and seasons. Returns what it has
    /// paid, and by how much it has raised the price of books.
    /// </summary>
    (int Paid, float Raised) StartEffectWithTheRun()
    {
        int money = 0;
        float price = 0;
        CMSManager.OnInitialized += () =>
        {
            money = Inventory.Instance.money;
            price = Price.GetValue();

            // Its slot is filled only after the effects have been set up.
            var bookcase = CMSManager.Get<EquipableItem>("item_Bookcase1");

            var thirdTime = new ChallengeProgressTriggerCondition
            {
                id = "Times", total = 3, triggerMechanism = new When { when = new OnConditional() },
            };

            TriggerMechanism[] mechanisms =
            [
                new WhileInShop(), new WhileCondition(), new When { when = new OnConditional { conditional = new() } },
                new WhileCondition { condition = new WeatherCondition { _weathers = Enum.GetValues<Weather>() } },
                new WhileCondition { condition = new EquippedCondition { item = bookcase } },
                new When { when = new OnChallengeProgressTrigger { _challengeProgressProvider = thirdTime } },
            ];
            new GameplayEffect { iTriggerEffectPairs = Array.ConvertAll(mechanisms, CreatePair) }.Start(carrier: null);
        };

        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        return (Inventory.Instance.money - money, Price.GetValue() - price);
    }

    static BoostableProperty Price => CMSManager.Get<BoostableProperty>("property_MoneyPerBook");

    static ITriggerEffectPair CreatePair(TriggerMechanism mechanism)
    {
        Effect[] effects = [new AddMoney { amount = 5 }, new BoostProperty { property = Price, value = 1 }];
        return new TriggerEffectPair { triggerMechanism = mechanism, effects = [new AndEffect { effects = effects }] };
    }
}
