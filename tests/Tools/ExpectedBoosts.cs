using Framework;

namespace Game.Tests;

/// <summary>
/// Computes the boosts of the game's properties afresh, from the things in the shop and the state of the day. It looks
/// only at what the effects say, not at what they have done, and so finds boosts that were left over or lost. What
/// starts at a happening, such as a sale, does not count: it is for the time between days.
/// </summary>
public sealed class ExpectedBoosts
{
    readonly Dictionary<BoostableProperty, float> sums =
        CMSManager.GetAtomsOfType<BoostableProperty>().ToDictionary(static property => property, static _ => 0f);

    ExpectedBoosts()
    {
        foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>())
        {
            if (item.mustBeInShop ? item.IsPlacedInShop : item.IsPlaced) Add(item.gameplayEffect);
        }
        foreach (var today in CMSManager.GetAtomsOfType<ContentGameplayEffect>())
        {
            if (today.IsAvailable) Add(today.gameplayEffect);
        }
    }

    /// <summary>Returns the sum of each property's boosts, in percentage points.</summary>
    public static IReadOnlyDictionary<BoostableProperty, float> Compute() => new ExpectedBoosts().sums;

    static bool LastsNow(TriggerMechanism mechanism) => mechanism switch
    {
        ImmediateMechanism => true,
        WhileCondition { condition: var condition } => condition.Evaluate(),
        _ => false,
    };

    void Add(GameplayEffect gameplayEffect)
    {
        foreach (var pair in gameplayEffect.iTriggerEffectPairs) Add(pair, gameplayEffect);
    }

    void Add(ITriggerEffectPair pair, GameplayEffect carrier)
    {
        switch (pair)
        {
            case ConditionalTriggerEffectPair { conditional: var condition, effectPair: var inner }:
                if (condition.Evaluate()) Add(inner, carrier);
                break;
            case TriggerEffectPair { triggerMechanism: var mechanism, effects: var effects } when LastsNow(mechanism):
                foreach (var effect in effects) Add(effect, 1, carrier);
                break;
            case BoostPropertyFor { forProvider: var count } multiplied:
                foreach (var effect in multiplied.GetEffects()) Add(effect, count.currentValue, carrier);
                break;
        }
    }

    void Add(Effect effect, int count, GameplayEffect carrier)
    {
        switch (effect)
        {
            case BoostProperty { property: var property, value: var value }:
                Add(property, BoostObject.CalculateBoostPercentage(value * count, property, carrier));
                break;
            case BoostAllOtherGenres { notGenres: var spared, value: var value }:
                foreach (var genre in GenreUtility.All.Except(spared))
                    Add(new BoostProperty { property = PropertyOf(genre), value = value }, count, carrier);
                break;
            case AddGameplayEffect { _gameplayEffect: var nested } when nested.Get() is { } inner:
                Add(inner);
                break;
        }

        static BoostableProperty PropertyOf(Genre genre) => CMSManager.Get<BoostableProperty>($"property_{genre}");
    }

    void Add(BoostableProperty property, float percentage)
    {
        sums[property] += percentage;
        foreach (var heir in property.inheritingProperties) Add(heir, percentage);
    }
}
