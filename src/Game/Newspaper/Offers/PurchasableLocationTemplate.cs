namespace Game;

/// <summary>An offer that is a pitch: it unlocks a place for the shop. It never appears once that is done.</summary>
public sealed class PurchasableLocationTemplate : PurchasableObjectTemplate
{
    public required LocationTemplate location;

    public PurchasableLocationTemplate() => uiPurchasingHandlerTemplate = new LocationReveal();

    public override Delivery CreateDelivery() => new(() => Inventory.Instance.AddLocation(location));

    protected override bool MayAppear() => !Inventory.Instance.IsLocationUnlocked(location) && base.MayAppear();
}
