using Engine;
using Framework;

namespace Game;

/// <summary>
/// The window that puts any offer on the first coupon of the newspaper, or of the shop that a character opens.
/// </summary>
public sealed class LocaDebugPurchasablePanel : LocaDebugAssetPanel<PurchasableObjectTemplate>
{
    public LocaDebugPurchasablePanel() : base("Offers", "Offer")
    {
        Window.Anchor = Anchors.TopRight;
        Window.Offset = new(-160, 0);               // clear of the button that closes the newspaper
    }

    protected override void Setup() =>
        SetEntries(CMSManager.GetAtomsOfType<PurchasableObjectTemplate>(), static offer => offer.name);

    protected override void Apply(PurchasableObjectTemplate offer)
    {
        var slots = World.GetAll<PurchaseSlot>(activeOnly: true);
        if (slots.Count > 0) slots[0].ApplyItem(offer.CreatePurchasableObjectInstance());
    }
}
