using Framework;

namespace Game;

/// <summary>One offer on sale, with its price and age. It is saved in the slot that shows it.</summary>
public sealed class PurchasableObjectInstance
{
    public LoadableElement<PurchasableObjectTemplate> template = new();
    public int currentCost, originalCost;

    /// <summary>Whether the offer has been bought, or the player got the item elsewhere.</summary>
    public bool bought;

    public Date dateOfInsertion = new(0);

    /// <summary>Decides which of its template's pictures, colours and wordings the offer has.</summary>
    public int seed;

    /// <summary>Whether the offer leaves its slot at the next day change.</summary>
    public bool shouldRemove;

    Delivery? delivery;

    /// <summary>Whether the offer has come today and can still be bought.</summary>
    public bool IsNew => DaysInPaper() == 0 && !bought;

    /// <summary>Whether the player has enough money to buy the offer.</summary>
    public bool IsAffordable => currentCost == 0 || Inventory.Instance.money >= currentCost;

    /// <summary>
    /// Whether somebody will show the gift to the player. A listener of
    /// <see cref="PurchasableObjectTemplate.onGifted"/> sets it; otherwise the gift arrives at once.
    /// </summary>
    public bool IsRevealPending { get; set; }

    public byte LayoutOrder => GetTemplate()?.layourOrder ?? 0;

    /// <summary>Returns the template of the offer, or null if the game no longer has it.</summary>
    public PurchasableObjectTemplate? GetTemplate() => template.loadedElement;

    /// <summary>
    /// Takes the price from the player's money, marks the offer as sold and begins its delivery. Does not check the
    /// money. Call it only while the offer has a template.
    /// </summary>
    public void Purchase()
    {
        bought = true;
        shouldRemove = true;
        Deliver();                  // before the payment, whose listeners may save the run
        Inventory.Instance.money.Add(-currentCost);

        var purchased = GetTemplate()!;
        purchased.SetOccured(PurchasableObjectTemplate.OC_PURCHASED);
        purchased.GetType().SetOccured(PurchasableObjectTemplate.OC_PURCHASED_THIS_TYPE);
        purchased.SetOccured(PurchasableObjectTemplate.OC_STOPPED_BEING_ON_SALE);
    }

    /// <summary>Begins to deliver what the offer brings, unless that has begun, and returns the delivery.</summary>
    public Delivery Deliver() => delivery ??= ShopSystemData.Instance.Deliver(GetTemplate()!.CreateDelivery());

    /// <summary>Lowers the price, but not below 0.</summary>
    public void ReduceCost(int amount) => currentCost = Math.Max(0, currentCost - amount);

    public int DaysInPaper() => dateOfInsertion.DistanceInDays(Date.Today);

    /// <summary>Ages the offer by one day, as its template says.</summary>
    public void Depreciate() => GetTemplate()?.Depreciate(this);

    /// <summary>Returns since when the offer has been on sale, in the current language.</summary>
    public string DateText() => DaysInPaper() switch
    {
        0 => "Today".Localize(),
        1 => "Yesterday".Localize(),
        _ => dateOfInsertion.ToString("Date_Format_Purchasable".Localize()),
    };

    /// <summary>Returns what the offer looks like. Call it only while the offer has a template.</summary>
    public PurchasableObjectVisualization GetVisualization() => GetTemplate()!.Get(seed);
}
