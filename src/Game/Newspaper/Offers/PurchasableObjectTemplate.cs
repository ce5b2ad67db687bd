using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the assets that are offers: something which the player buys in a purchase slot, such as a box of
/// books. A slot draws one by weight and puts a <see cref="PurchasableObjectInstance"/> of it on sale.
/// </summary>
public abstract class PurchasableObjectTemplate
    : Asset, IContentAtom, IWeightedAtom, IContentAtomQuery, ICrossValidatable
{
    public const string OC_PURCHASED = "Purchased";
    public const string OC_PURCHASED_THIS_TYPE = "PurchasedThisType";
    public const string OC_BEGAN_BEING_ON_SALE = "BeganBeingOnSale";
    public const string OC_STOPPED_BEING_ON_SALE = "StoppedBeingOnSale";
    public const string OC_REMOVED_FROM_SALE_NO_PURCHASE = "StoppedBeingOnSaleNP";

    /// <summary>The offer's headline and its text. Each instance picks one of their wordings.</summary>
    public required LocalizedString title, description;

    /// <summary>The looks of the offer, of which each instance picks one. An offer without any never appears.</summary>
    public PurchasableItemVisualization[] visualizations = [];

    /// <summary>The colours behind the offer's reveal, of which each instance picks one.</summary>
    [Length(1, int.MaxValue)] public Colour[] keyColors = [new(0.526f, 0.687f, 0.811f)];

    /// <summary>The offer's rank in a layout that sorts its offers.</summary>
    public byte layourOrder;

    /// <summary>What shows the purchase to the player. Without it, what was bought arrives unseen.</summary>
    public PurchaseDisplayTemplate? uiPurchasingHandlerTemplate;

    /// <summary>How the offer ages at each day change.</summary>
    public DepreciationBehavior depreciationBehavior = new DepreciationBehavior.Daily();

    /// <summary>In which slots the offer may appear.</summary>
    public PurchasableSlotAvailabilityBehavior availabilityBehavior =
        new PurchasableSlotAvailabilityBehavior.Newspaper();

    /// <summary>The start prices, of which each instance picks one before <see cref="priceModifier"/>.</summary>
    [RequiredInContent] public ushort[] initialPrices = [30];

    /// <summary>Whether the offer cannot be drawn while any slot has it.</summary>
    public bool onlyOneSaleInstanceAtATime;

    /// <summary>Whether the offer can only be drawn while <see cref="condition"/> holds.</summary>
    public bool useCondition;

    [SwitchedBy(nameof(useCondition))] public Conditional condition = new();

    /// <summary>Whether the weight is <see cref="dynamicWeight"/> instead of <see cref="weight"/>.</summary>
    public bool hasDynamicWeight;

    [FormerName("_priority"), Range(0, float.MaxValue)] public float weight = 1;

    [SwitchedBy(nameof(hasDynamicWeight))] public DynamicFloat? dynamicWeight;

    public IPriceModifier priceModifier = new NonePriceModifier();

    /// <summary>Raised when an offer is given to the player for free.</summary>
    public static event Action<PurchasableObjectInstance>? onGifted;

    /// <summary>Whether a slot could draw the offer now.</summary>
    public bool IsAvailable => visualizations.Length > 0 && MayAppear();

    /// <summary>Whether the offer ages from day to day, as boxes of books do.</summary>
    public bool IsDaily => depreciationBehavior is DepreciationBehavior.Daily;

    /// <summary>Whether the reveal's colour follows from the offer itself.</summary>
    protected virtual bool OverridesColor => false;

    public int GetWeight() =>
        (int)MathF.Round(hasDynamicWeight ? dynamicWeight?.GetPercentage(Date.Today) ?? 0 : weight);

    /// <summary>Returns whether a slot of a character's shop accepts the offer.</summary>
    public bool AllowedIn(SlotAvailabilityData slot) =>
        availabilityBehavior.IsAvailableIn(slot) && slot.typeRequirement switch
        {
            TypeRequirement.Daily => IsDaily,
            TypeRequirement.NotDaily => !IsDaily,
            _ => true,
        };

    /// <summary>Returns a start price for today, with all modifiers applied.</summary>
    public virtual int GetInitialPrice()
    {
        var context = new PriceContext(this, Date.Today, Cards.RandomEntry(initialPrices));
        priceModifier.ModifyPrice(ref context);
        return context.price;
    }

    /// <summary>Puts the offer on sale at today's price.</summary>
    public PurchasableObjectInstance CreatePurchasableObjectInstance()
    {
        this.SetOccured(OC_BEGAN_BEING_ON_SALE);
        int price = GetInitialPrice();
        return new()
        {
            template = this,
            currentCost = price,
            originalCost = price,
            dateOfInsertion = new(Date.Today),
            seed = Rng.Int(0, int.MaxValue),
        };
    }

    /// <summary>Gives the offer to the player for free, at once unless a listener wants to show it first.</summary>
    public virtual void GiftInstance()
    {
        var gift = CreatePurchasableObjectInstance();
        gift.currentCost = 0;
        gift.originalCost = 0;

        var delivery = gift.Deliver();
        onGifted.InvokeSafely(gift, this);
        if (!gift.IsRevealPending) delivery.HandOverRest();
    }

    /// <summary>Ages an instance of the offer by one day.</summary>
    public void Depreciate(PurchasableObjectInstance instance) => depreciationBehavior.Depreciate(instance);

    /// <summary>Returns what an instance looks like. The same seed and language give the same choices.</summary>
    public virtual PurchasableObjectVisualization Get(int seed)
    {
        var generator = new Random(seed);
        return new()
        {
            visual = Cards.RandomEntry(visualizations, generator)!,
            keyColor = GetColor(generator),
            title = Cards.RandomEntry(title.GetColonSeparatedStrings(), generator)!,
            description = Cards.RandomEntry(description.GetColonSeparatedStrings(), generator)!,
        };
    }

    /// <summary>Creates what the player gets for one purchase.</summary>
    public abstract Delivery CreateDelivery();

    void IContentAtomQuery.SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(PurchasableObjectTemplate));
    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets) => Validate();

    /// <summary>Throws if the offer could never appear, or does not do what it says.</summary>
    protected virtual void Validate()
    {
        if (visualizations.Length == 0)
            throw new ContentError("is missing, so this offer would never appear", $".{nameof(visualizations)}");
    }

    /// <summary>Returns whether the current state of the game allows the offer, wherever it would appear.</summary>
    protected virtual bool MayAppear()
    {
        if (useCondition && !condition.Evaluate()) return false;
        if (onlyOneSaleInstanceAtATime && ShopSystemData.Instance.IsOnSale(this)) return false;

        return LocalizationManager.IsDebugModeEnabled || (title.Exists && description.Exists);
    }

    protected virtual Colour GetColor(Random generator) => Cards.RandomEntry(keyColors, generator);
}
