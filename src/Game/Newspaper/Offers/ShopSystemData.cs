using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The saved record of what is on sale in every purchase slot, in the newspaper and in characters' shops.
/// </summary>
[Kind("Gameplay.Newspaper.ShopSystemData")]
public sealed class ShopSystemData : SaveableSingleton<ShopSystemData>
{
    /// <summary>The slots by their key, which is made of the shop's character and the slot's name.</summary>
    [SavedAs("keyPaths", "valuePaths")] public Dictionary<string, ShopSlotData> slotDatas = [];

    readonly List<Delivery> deliveries = [];

    /// <summary>Raised when an offer has entered or left a slot.</summary>
    public static event Action? onOffersChanged;

    public bool TryGet(string key, [NotNullWhen(true)] out ShopSlotData? data) => slotDatas.TryGetValue(key, out data);

    /// <summary>Returns the record of a slot, and adds an empty one dated today if there is none.</summary>
    public ShopSlotData GetOrCreate(string key)
    {
        if (TryGet(key, out var data)) return data;

        return slotDatas[key] = new() { lastDate = new(Date.Today) };
    }

    /// <summary>Puts an offer on sale in a slot at today's price.</summary>
    public void Fill(ShopSlotData slot, PurchasableObjectTemplate offer)
    {
        slot.instance = offer.CreatePurchasableObjectInstance();
        onOffersChanged.InvokeSafely(this);
    }

    /// <summary>Returns whether any slot has an offer, sold or not.</summary>
    public bool IsOnSale(PurchasableObjectTemplate template) =>
        slotDatas.Values.Any(data => data.instance?.GetTemplate() == template);

    /// <summary>Marks all offers of an item as sold, because the player has got it by other means.</summary>
    public void TryRemove(EquipableItem item) =>
        MarkAsSold(offer => offer is PurchasableEquipableItem { item: var offered } && offered == item);

    /// <summary>Marks all offers of a place as sold, because it has been unlocked by other means.</summary>
    public void TryRemove(LocationTemplate location) =>
        MarkAsSold(offer => offer is PurchasableLocationTemplate { location: var offered } && offered == location);

    /// <summary>Ages all offers by one day, and empties the slots of those that were sold or have run out.</summary>
    public void UpdateDay()
    {
        foreach (var (key, data) in slotDatas.ToArray())
        {
            data.instance?.Depreciate();
            if (!data.IsEmpty && !data.instance.shouldRemove) continue;

            if (data is { IsEmpty: false, instance.bought: false })
                data.instance.GetTemplate()!.SetOccured(PurchasableObjectTemplate.OC_REMOVED_FROM_SALE_NO_PURCHASE);

            slotDatas.Remove(key);
        }

        onOffersChanged.InvokeSafely(this);
    }

    /// <summary>Takes charge of a delivery until it has arrived, and returns it.</summary>
    public T Deliver<T>(T delivery) where T : Delivery
    {
        deliveries.Add(delivery);
        return delivery;
    }

    protected override void OnPreLoad()
    {
        Slots.onItemGained += TryRemove;
        Inventory.OnLocationUnlockedTemplate += TryRemove;
        GameSave.OnBeforeWritingToFile += HandOverDeliveries;
    }

    protected override void OnPreDispose()
    {
        Slots.onItemGained -= TryRemove;
        Inventory.OnLocationUnlockedTemplate -= TryRemove;
        GameSave.OnBeforeWritingToFile -= HandOverDeliveries;
        foreach (var delivery in deliveries) delivery.Cancel();
        deliveries.Clear();
    }

    void MarkAsSold(Predicate<PurchasableObjectTemplate> isSold)
    {
        foreach (var data in slotDatas.Values)
        {
            if (data.IsEmpty || !isSold(data.instance.GetTemplate()!)) continue;

            data.instance.bought = true;
            data.instance.shouldRemove = true;
        }
    }

    void HandOverDeliveries()
    {
        // By index, because what arrives may bring something else along.
        for (int i = 0; i < deliveries.Count; i++) Log.Guard(deliveries[i], static delivery => delivery.HandOverRest());
        deliveries.Clear();
    }
}

/// <summary>The saved record of one purchase slot.</summary>
public sealed class ShopSlotData
{
    public Date lastDate = new();

    /// <summary>The offer in the slot, or null.</summary>
    public PurchasableObjectInstance? instance;

    /// <summary>Whether the slot has no offer, or one that the game no longer knows.</summary>
    [MemberNotNullWhen(false, nameof(instance))]
    public bool IsEmpty => instance?.GetTemplate() is null;
}
