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
        if (context.template is PurchasableLocationTemplate offer)
            Caption.Add(new BodyText(Text.Key("Notice_New_Place").With("$Place", offer.location.title)));

        IsComplete = true;
    }
}
