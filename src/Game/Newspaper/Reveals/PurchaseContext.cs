using Engine;

namespace Game;

/// <summary>One purchase or gift on its way through a purchase window.</summary>
public sealed class PurchaseContext(PurchasableObjectInstance instance)
{
    public PurchaseContext(PurchaseSlot slot) : this(slot.myPurchasableObjectInstance!) { }

    public PurchasableObjectInstance instance { get; } = instance;
    public PurchasableObjectTemplate template { get; } = instance.GetTemplate()!;
    public PurchaseDisplayTemplate? displayTemplate => template.uiPurchasingHandlerTemplate;

    /// <summary>What the purchase brings. The display hands it over.</summary>
    public Delivery delivery { get; } = instance.Deliver();

    /// <summary>The display that reveals the purchase, once the window has created it.</summary>
    public PurchaseDisplayBase? currentState { get; set; }

    public Colour GetKeyColor() => instance.GetVisualization().keyColor;
}
