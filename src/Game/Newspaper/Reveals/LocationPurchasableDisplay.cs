using Engine;

namespace Game;

/// <summary>Reveals a place where the shop can open from now on: its picture and its name.</summary>
public sealed class LocationPurchasableDisplay() : PurchaseDisplayBase("Location")
{
    public override void StartState(PurchaseContext context)
    {
        base.StartState(context);
        context.delivery.HandOverRest();
        Add(new RevealedPicture(context));
        if (context.template is PurchasableLocationTemplate offer) Caption.Text = Text.Computed(offer.location.GetName);
        IsComplete = true;
    }
}
