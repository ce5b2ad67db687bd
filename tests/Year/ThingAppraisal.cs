using Game;

namespace Year;

/// <summary>
/// Estimates what a thing would bring on a usual day, in marks, from what its description says. It does not know the
/// things: it reads their mechanisms and effects.
/// </summary>
static class ThingAppraisal
{
    const float MarksPerVisitor = 15, MarksPerRequest = 9, MarksPerPoint = 0.6f, MarksPerBook = 5;
    const float SalesADay = 30, SalesOfOneGenre = 5;

    public static float GetWorth(EquipableItem item) =>
        item.gameplayEffect.iTriggerEffectPairs.Sum(static pair => GetTimes(pair) * pair.GetEffects().Sum(GetWorth));

    /// <summary>Returns the part of a day for which effects last, or how often they happen in a day.</summary>
    static float GetTimes(ITriggerEffectPair pair) => pair switch
    {
        BoostPropertyFor { forProvider: var count } => Math.Max(2, count.currentValue),
        TriggerEffectPair { triggerMechanism: var mechanism } => mechanism switch
        {
            ImmediateMechanism => 1,
            WhileCondition => 0.4f,
            OnOff => 0.5f,
            WhenFor { when: OnActivation } => 0.35f,
            WhenFor => 0.3f,
            When { when: OnSale } or WhenWithChance { when: OnSale } => SalesOfOneGenre,
            When or WhenWithChance => SalesADay / 4,
            _ => 0.5f,
        },
        _ => 1,
    };

    static float GetWorth(Effect effect) => effect switch
    {
        BoostProperty { property: var property, value: var value } => value * GetMarksPerPoint(property),
        BoostAllOtherGenres { value: var value } => value * MarksPerPoint * GenreUtility.All.Length,
        AddCustomers { locationVisitors: var visitors } => visitors.Sum(static entry => entry.count) * MarksPerVisitor,
        MoneyEffect => 2,
        AddBooks or ReturnBooks => MarksPerBook,
        _ => 0,
    };

    static float GetMarksPerPoint(BoostableProperty property)
    {
        var curve = SalesCurve.instance;
        if (property == Inventory.MoneyPerBook) return SalesADay;
        if (property == curve.minSaleChance) return MarksPerPoint * 1.5f;
        return curve.FindGenre(property).IsReal() ? MarksPerPoint : MarksPerRequest;
    }
}
