namespace Game.Tests;

/// <summary>
/// Computes the boosts of the game's properties afresh, from the things in the shop and the state of the day. It looks
/// only at what the effects say, not at what they have done, and so finds boosts that were left over or lost. What
/// starts at a happening, such as a sale, does not count: it is for the time between days.
/// </summary>
public static class ExpectedBoosts
{
    /// <summary>Returns the sum of each property's boosts, in percentage points.</summary>
    public static Dictionary<BoostableProperty, float> Compute()
    {
        var sums = CMSManager.GetAtomsOfType<BoostableProperty>().ToDictionary(static property => property, _ => 0f);
        foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>())
        {
            if (item.mustBeInShop ? item.IsPlacedInShop : item.IsPlaced) Add(item.gameplayEffect);
        }
        foreach (var today in CMSManager.GetAtomsOfType<ContentGameplayEffect>())
        {
            if (today.IsAvailable) Add(today.gameplayEffect);
        }
        return sums;

        void Add(GameplayEffect gameplayEffect)
        {
            foreach (var pair in gameplayEffect.iTriggerEffectPairs) AddPair(pair, gameplayEffect);
        }

        void AddPair(ITriggerEffectPair pair, GameplayEffect carrier)
        {
            if (pair is ConditionalTriggerEffectPair conditional)
            {
                if (conditional.conditional.Evaluate()) AddPair(conditional.effectPair, carrier);
                return;
            }
            if (pair is TriggerEffectPair { triggerMechanism: var mechanism } && !LastsNow(mechanism)) return;

            int count = (pair as BoostPropertyFor)?.forProvider.currentValue ?? 1;
            foreach (var effect in pair.GetEffects()) AddEffect(effect, count, carrier);
        }

        void AddEffect(Effect effect, int count, GameplayEffect carrier)
        {
            switch (effect)
            {
                case BoostProperty boost:
                    AddBoost(boost.property, BoostObject.CalculateBoostPercentage(
                        boost.value * count, boost.property, carrier));
                    break;
                case BoostAllOtherGenres boost:
                    foreach (var genre in GenreUtility.All.Except(boost.notGenres))
                    {
                        var property = CMSManager.Get<BoostableProperty>($"property_{genre}");
                        AddBoost(property, BoostObject.CalculateBoostPercentage(boost.value * count, property, carrier));
                    }
                    break;
                case AddGameplayEffect { _gameplayEffect: var nested } when nested.Get() is { } inner:
                    Add(inner);
                    break;
            }
        }

        void AddBoost(BoostableProperty property, float percentage)
        {
            sums[property] += percentage;
            foreach (var child in property.inheritingProperties) AddBoost(child, percentage);
        }
    }

    static bool LastsNow(TriggerMechanism mechanism) =>
        mechanism is ImmediateMechanism || (mechanism is WhileCondition { condition: var condition } && condition.Evaluate());
}
