using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// A coupon that sells one offer of a character's shop. It draws the offer by weight and keeps it until the day change
/// that removes it. Pressing the coupon buys the offer, and the purchase window reveals what it brought.
/// </summary>
public sealed class PurchaseSlot : PaperButton
{
    const float ReactionSeconds = 0.5f;

    readonly PurchaseSlotTemplate template;
    readonly Conditional myDisplayCondition;
    readonly PurchaseWindowUIHandler purchaseWindow;
    readonly Coupon coupon = new();
    readonly Tooltip tooltip = new();
    string key = "";
    double enableTime;

    /// <param name="purchaseWindow">The window that reveals what was bought.</param>
    public PurchaseSlot(PurchaseSlotTemplate template, Character shopCharacter, PurchaseWindowUIHandler purchaseWindow)
        : base(template.name)
    {
        this.template = template;
        myDisplayCondition = template.myDisplayCondition.CopyForHolder();
        this.shopCharacter = shopCharacter;
        this.purchaseWindow = purchaseWindow;

        Size = Coupon.CouponSize;
        OnSubmit = PurchaseClick;
        this.Navigatable.ignoresRepeatedSubmit = true;
        Add(coupon);
        Add(tooltip);
        Add(new LifecycleRelay(this));
    }

    /// <summary>Whose shop the slot belongs to. In each character's shop it has an offer of its own.</summary>
    public Character shopCharacter
    {
        get;
        set
        {
            field = value;
            key = GetKey(value);
        }
    }

    /// <inheritdoc cref="Coupon.EmptyWording"/>
    public int EmptyWording
    {
        get => coupon.EmptyWording;
        init => coupon.EmptyWording = value;
    }

    /// <summary>Which offers fit into the slot.</summary>
    public TypeRequirement typeRequirement => template.typeRequirement;

    /// <summary>The offer that the slot shows, or null.</summary>
    public PurchasableObjectInstance? myPurchasableObjectInstance { get; private set; }

    /// <summary>Returns whether the slot would have something to sell in a character's shop.</summary>
    public bool CouldSellSomething(Character character)
    {
        var data = ShopSystemData.Instance.GetOrCreate(GetKey(character));
        return data.IsEmpty ? TryGetNextItem(character, out _) : !data.instance.bought;
    }

    /// <summary>Returns the slot's record, and fills it with a new offer if it is empty and one fits.</summary>
    public ShopSlotData GetOrInitData()
    {
        var shops = ShopSystemData.Instance;
        var data = shops.GetOrCreate(key);
        if (data.IsEmpty && TryGetNextItem(shopCharacter, out var next)) shops.Fill(data, next);

        return data;
    }

    /// <summary>
    /// Prints the slot's offer as it is now, or that there is none. This also works ahead of time, while the screen is
    /// hidden.
    /// </summary>
    public void ApplyIfActive()
    {
        if (!Active) return;

        var data = GetOrInitData();
        if (data.IsEmpty) ShowEmpty();
        else ApplyItem(data.instance);
    }

    /// <summary>Prints a given offer on the coupon, in place of the slot's own.</summary>
    public void ApplyItem(PurchasableObjectInstance offer)
    {
        myPurchasableObjectInstance = offer;
        var visualization = offer.GetVisualization();
        coupon.Show(offer, visualization);
        tooltip.SetTooltipAsset(visualization.tooltip);
        RequestRedraw();
        if (!IsActiveInWorld) return;

        if (template.showTooltipIfEnabled && ControllerManager.IsGamePad) tooltip.ShowTooltipImmediate();
        shopCharacter.SetOccured(Character.OC_OPENED_SHOP);
    }

    /// <summary>
    /// Buys the offer, or refuses if the player cannot buy it. An open reveal gets the press first. A press right after
    /// the slot has appeared is ignored, as it was meant for what was there before.
    /// </summary>
    public void PurchaseClick()
    {
        if (Clock.UnscaledTime - enableTime <= ReactionSeconds) return;

        purchaseWindow.Click();
        if (IsAbleToBuy(out var offer)) HandlePurchase(offer);
        else HandlePurchaseFailed();
    }

    /// <summary>Lowers the price of the slot's offer by a fraction, unless it is sold.</summary>
    public void Discount(float fraction)
    {
        if (GetOrInitData() is not { IsEmpty: false, instance: { bought: false } offer }) return;

        offer.currentCost = Math.Max(0, (int)MathF.Floor((1 - fraction) * offer.currentCost));
        ApplyIfActive();
    }

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        coupon.Visual?.SetSelect(State is ControlState.Hover or ControlState.Pressed);
        RequestRedraw();
    }

    protected override void Draw(UIBatcher batcher) => batcher.Draw(GetFace(), Rectangle, Colour.White);

    protected override void DrawAllStates(UIBatcher batcher)
    {
        foreach (var face in (Picture[])["kit/coupon", "kit/coupon-hover", "kit/coupon-sold"])
            batcher.Draw(face, Rectangle, Colour.White);
    }

    Picture GetFace()
    {
        if (myPurchasableObjectInstance is not { bought: false }) return "kit/coupon-sold";
        return State is ControlState.Normal ? "kit/coupon" : "kit/coupon-hover";
    }

    string GetKey(Character character) => $"{character.name} Slot: {Name}";

    bool TryGetNextItem(Character character, [NotNullWhen(true)] out PurchasableObjectTemplate? next)
    {
        var slot = new SlotAvailabilityData(character, typeRequirement);
        return CMSManager.TryGetRandomAtomFromWeight(out next, offer => offer.AllowedIn(slot) && offer.IsAvailable);
    }

    void ShowEmpty()
    {
        myPurchasableObjectInstance = null;
        coupon.ShowEmpty();
        tooltip.SetTooltipAsset(null);
        RequestRedraw();
    }

    bool IsAbleToBuy([NotNullWhen(true)] out PurchasableObjectInstance? offer)
    {
        offer = myPurchasableObjectInstance;
        return offer is { bought: false, IsAffordable: true } && purchaseWindow.IsReadyForNextPurchase;
    }

    void HandlePurchase(PurchasableObjectInstance offer)
    {
        coupon.Visual?.Purchase();
        offer.Purchase();
        template.onPurchase?.Invoke();
        shopCharacter.SetOccured(Character.OC_PLAYER_PURCHASED_SOMETHING_FROM);

        purchaseWindow.StartHandleSale(new(this));
        coupon.MarkAsSold();
        RequestRedraw();
    }

    void HandlePurchaseFailed()
    {
        coupon.Visual?.Click();
        template.onPurchaseFailed?.Invoke();
    }

    /// <summary>Passes the lifecycle of a component on to the slot, which is none itself.</summary>
    sealed class LifecycleRelay(PurchaseSlot slot) : SetupableBehaviour
    {
        protected override void Setup() => slot.myDisplayCondition.Setup(isShown => slot.Active = isShown);
        protected override void Dispose() => slot.myDisplayCondition.Dispose();

        protected override void OnEnabled()
        {
            slot.enableTime = Clock.UnscaledTime;
            slot.ApplyIfActive();
        }
    }
}
