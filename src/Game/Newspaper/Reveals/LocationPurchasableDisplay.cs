using Engine;
using Framework;

namespace Game;

/// <summary>Reveals a place where the shop can open from now on: its picture and its name.</summary>
public sealed class LocationPurchasableDisplay() : PurchaseDisplayBase("Location")
{
    public override void Prepare(PurchasableObjectInstance offer)
    {
        Add(new RevealedPicture(offer));
        if (offer.GetTemplate() is PurchasableLocationTemplate { location: var location })
        {
            var text = Text.Key("Notice_New_Place").With("$Place", location.title);
            Caption.Add(new BodyText(text) { LargeFontSize = 34 });
        }
    }

    public override void StartState(PurchaseContext context)
    {
        base.StartState(context);
        context.delivery.HandOverRest();
        Prepare(context.instance);
        IsComplete = true;
    }
}
