using Framework;

namespace Game.Tests;

/// <summary>
/// Estimates what a thing would bring on a usual day, in marks, from what its description says. It does not know the
/// things: it reads their mechanisms and effects.
/// </summary>
static class ThingAppraisal
{
    // What happens on a usual day of a shop that does well.
    const float Visitors = 25, Sales = 38, Searches = 45, GoodAdvice = 5;

    const float MarksPerBookBought = 4.5f, MarksPerSale = 13 - MarksPerBookBought;

    /// <summary>The worth of one more percent of sale chance for one genre.</summary>
    const float MarksPerPercent = Searches / 7 * MarksPerSale / 100;

    public static float GetWorth(EquipableItem item) =>
        item.gameplayEffect.iTriggerEffectPairs.Sum(static pair => GetTimes(pair) * pair.GetEffects().Sum(GetWorth));

    /// <summary>Returns the part of a day for which effects last, or how often they happen in a day.</summary>
    static float GetTimes(ITriggerEffectPair pair) => pair switch
    {
        BoostPropertyFor { forProvider: var count } => Math.Max(2, count.currentValue),
        TriggerEffectPair { triggerMechanism: var mechanism } => mechanism switch
        {
            ImmediateMechanism => 1,
            When { when: var trigger } => CountADay(trigger),
            WhenWithChance { when: var trigger, baseChance: var chance } => CountADay(trigger) * chance.currentValue,
            WhileCondition or OnOff => 0.4f,
            _ => 0.3f,
        },
        _ => 1,
    };

    static float CountADay(TriggerCondition trigger) => trigger switch
    {
        OnSale or OnSaleToArchetype or OnVisitorPurchase => Sales / 7,
        OnRecommendation => GoodAdvice,
        OnVisitorExit => Visitors,
        _ => 1,
    };

    static float GetWorth(Effect effect) => effect switch
    {
        BoostProperty { property: var property, value: var value } => value * GetMarksPerPoint(property),
        BoostAllOtherGenres { value: var value } => value * MarksPerPercent * GenreUtility.GENRE_COUNT,
        AddCustomers { locationVisitors: var visitors } =>
            visitors.Sum(static entry => entry.count) * Sales / Visitors * MarksPerSale,
        AddMoney { amount: var marks } => marks,
        AddMoneyRange { minAmount: var least, maxAmountInclusive: var most } =>
            (least.currentValue + most.currentValue) / 2f,
        AddBooks { amount: var books } => books * MarksPerBookBought,
        ReturnBooks => MarksPerBookBought / 4,
        _ => 0,
    };

    static float GetMarksPerPoint(BoostableProperty property)
    {
        if (property == Inventory.MoneyPerBook) return Sales;
        if (SalesCurve.instance.FindGenre(property).IsReal()) return MarksPerPercent;
        if (property == SalesCurve.instance.minSaleChance) return MarksPerPercent * 2;

        return property.valueGetter is MultiplierValue ? Sales / 100 * MarksPerSale : MarksPerSale;
    }
}
