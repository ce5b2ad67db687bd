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
