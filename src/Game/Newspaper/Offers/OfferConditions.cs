using Framework;

namespace Game;

/// <summary>A condition that holds while an offer is in any purchase slot, sold or not.</summary>
public sealed class IsItemOnSale : Condition
{
    public required PurchasableObjectTemplate _template;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => ShopSystemData.onOffersChanged += changed,
            static changed => ShopSystemData.onOffersChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => ShopSystemData.Instance.IsOnSale(_template);
}

/// <summary>
/// A condition that holds while a character would have something to sell in a dialogue. It reports no changes.
/// </summary>
public sealed class CharacterShopCondition : Condition
{
    public required Character character;

    /// <summary>How many slots of the character's shop to look at, or -1 for as many as it has now.</summary>
    public int checkedSlots = -1;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) =>
        DialogShopManager.dialogShopManager?.CouldCharacterSellSomething(character, checkedSlots) == true;
}
