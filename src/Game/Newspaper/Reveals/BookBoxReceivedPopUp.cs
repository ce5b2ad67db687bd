using Engine;
using Framework;

namespace Game;

/// <summary>The pop-up that opens a box of books which the player has been given.</summary>
public sealed class BookBoxReceivedPopUp : PopUpDisplayBase<PurchasableObjectInstance>
{
    readonly PurchaseWindowUIHandler purchaseWindowUIHandler;

    /// <summary>The condition under which gifts are announced. Otherwise they arrive unseen.</summary>
    readonly Conditional condtional = CMSManager.Get<PopUpFilter>("popUps_Boxes").ifCondition;

    public BookBoxReceivedPopUp() : this(new PurchaseWindowUIHandler()) { }

    BookBoxReceivedPopUp(PurchaseWindowUIHandler window)
        : base("BookBoxPopUp", new UIObject { Size = window.Size, Children = [window] }) =>
        purchaseWindowUIHandler = window;

    /// <summary>Announces a gift if it is a box of books.</summary>
    public void OnGifted(PurchasableObjectInstance gift)
    {
        if (gift.GetTemplate() is not PurchasableBookBooster || !condtional.Evaluate()) return;

        gift.IsRevealPending = true;
        QueueElement(gift);
    }

    protected override void Setup() => PurchasableObjectTemplate.onGifted += OnGifted;
    protected override void Dispose() => PurchasableObjectTemplate.onGifted -= OnGifted;

    protected override void ApplyElement(PurchasableObjectInstance gift)
    {
        // The texts of a reveal that has begun follow the language by themselves.
        if (purchaseWindowUIHandler.context?.instance == gift) return;

        var context = new PurchaseContext(gift);
        purchaseWindowUIHandler.StartHandleSale(context);
        ConfirmAfter(context);
    }

    async void ConfirmAfter(PurchaseContext context)
    {
        await new Until(() => purchaseWindowUIHandler.context != context);
        PopUpDisplayManager.Confirm(this);
    }
}
