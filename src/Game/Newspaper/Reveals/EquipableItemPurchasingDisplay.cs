using Engine;

namespace Game;

/// <summary>Reveals an item: its picture, its name and what it does.</summary>
public sealed class EquipableItemPurchasingDisplay() : PurchaseDisplayBase("Item")
{
    RevealedPicture? picture;

    public override void StartState(PurchaseContext context)
    {
        base.StartState(context);
        context.delivery.HandOverRest();
        if (context.template is PurchasableEquipableItem offer)
            Caption.Text = Text.Computed(() => offer.item.GetTooltipData().GetPopUpFormatted());

        picture = Add(new RevealedPicture(context));
        picture.DropIn(SetCompleted);
    }

    public override void UpdateState(PurchaseContext context)
    {
        switch (currentState)
        {
            case PurchaseDisplayState.Closable:
                SetCompleted();
                break;

            case PurchaseDisplayState.Intro:
                currentState = PurchaseDisplayState.SkippedIntro;
                picture?.SkipToEnd();
                currentState = PurchaseDisplayState.Closable;
                break;
        }
    }

    /// <summary>Ends the reveal, unless the player is just skipping it.</summary>
    public void SetCompleted()
    {
        if (currentState is PurchaseDisplayState.SkippedIntro) return;

        currentState = PurchaseDisplayState.Closable;
        IsComplete = true;
    }
}
