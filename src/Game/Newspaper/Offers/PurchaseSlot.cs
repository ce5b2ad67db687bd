namespace Game;

/// <summary>A coupon that shows an offer of a character's shop and sells it.</summary>
public sealed class PurchaseSlot : PaperButton
{
    readonly PurchaseWindowUIHandler purchaseWindow;
    readonly Conditional myDisplayCondition;

    /// <param name="name">The slot's name, by which its offer is saved.</param>
    /// <param name="displayCondition">When the slot can be seen.</param>
    /// <param name="purchaseWindow">The window that reveals what was bought.</param>
    public PurchaseSlot(string name, Conditional displayCondition, PurchaseWindowUIHandler purchaseWindow) : base(name)
    {
        myDisplayCondition = displayCondition;
        this.purchaseWindow = purchaseWindow;
        OnSubmit = PurchaseClick;
    }

    /// <summary>Whose shop the slot belongs to.</summary>
    public required Character shopCharacter { get; set; }

    /// <summary>Which offers fit into the slot.</summary>
    public TypeRequirement typeRequirement { get; init; } = TypeRequirement.Any;

    /// <summary>The offer that the slot shows, or null.</summary>
    public PurchasableObjectInstance? myPurchasableObjectInstance { get; private set; }

    /// <summary>Buys the offer, or refuses if the player cannot buy it.</summary>
    public void PurchaseClick() => purchaseWindow.Click();
}
