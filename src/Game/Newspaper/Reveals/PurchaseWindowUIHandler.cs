using Engine;

namespace Game;

/// <summary>
/// The card that reveals what the player has bought or been given. The first press skips the reveal to its end, and the
/// next one closes the card.
/// </summary>
public sealed class PurchaseWindowUIHandler : UIObject
{
    readonly UIObject root = new() { Anchor = Anchors.Fill };

    public PurchaseWindowUIHandler() : base("PurchaseWindow")
    {
        Active = false;
        Add(root);
    }

    /// <summary>The purchase that is being revealed, or null.</summary>
    public PurchaseContext? context { get; private set; }

    /// <summary>Whether no purchase is being revealed.</summary>
    public bool IsReadyForNextPurchase => context is null;

    /// <summary>Opens the window and reveals a purchase that has been paid for.</summary>
    public void StartHandleSale(PurchaseContext purchase)
    {
        context = purchase;
        Active = true;
        purchase.currentState = purchase.displayTemplate?.Instantiate();
        if (purchase.currentState is not { } display) return;

        root.Add(display);
        display.StartState(purchase);
    }

    /// <summary>Skips the reveal to its end, or closes the window if it has got there. Ignored while closed.</summary>
    public void Click()
    {
        if (context is null) return;

        context.currentState?.UpdateState(context);
        if (context.currentState?.IsComplete != false) FadeOut();
        else context.currentState.UpdateState(context);
    }

    /// <summary>Skips whatever is left of the reveal and closes the window.</summary>
    public void TryClose()
    {
        while (context?.currentState is { IsComplete: false } display) display.UpdateState(context);
        FadeOut();
    }

    /// <summary>Redraws the window as a member of the newspaper page, which counts as a click.</summary>
    public void UpdateDisplay() => Click();

    void FadeOut()
    {
        context?.currentState?.Destroy();
        context = null;
        Active = false;
    }
}
