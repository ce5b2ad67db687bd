using Engine;

namespace Game;

/// <summary>An offer that is an item for the shop. It never appears once the player owns the item.</summary>
public sealed class PurchasableEquipableItem : PurchasableObjectTemplate
{
    public required EquipableItem item;

    /// <summary>Whether the player owns the item after the purchase.</summary>
    public bool addToOwned = true;

    /// <summary>Whether the item is placed at once if a slot that accepts it is free.</summary>
    public bool tryPlaceWhenPurchased;

    /// <summary>Whether the item is placed at once, in place of another item if need be.</summary>
    public bool forcePlaceWhenPurchased;

    /// <summary>The slot in which the item is placed, or null for the best one.</summary>
    public SlotReference? slotTarget;

    /// <summary>The slots among which the best one is looked for, or null for those of the current shop.</summary>
    public SlotReferenceCollection? preferredReferenceCollection;

    public PurchasableEquipableItem()
    {
        visualizations = [new()];       // the item's own picture
        uiPurchasingHandlerTemplate = new EquipableItemReveal();
    }

    public bool TriesToPlace => tryPlaceWhenPurchased || forcePlaceWhenPurchased;

    /// <summary>Places the item after its purchase, if the offer says so and a slot accepts it.</summary>
    public void TryPlace()
    {
        if (!TriesToPlace) return;

        if (slotTarget is null) TryPlaceInShopCollection();
        else if (item.CanBePlacedAt(slotTarget) && (slotTarget.isFree || forcePlaceWhenPurchased))
            item.PlaceAt(slotTarget);
    }

    public override PurchasableObjectVisualization Get(int seed)
    {
        var visualization = base.Get(seed);
        var visual = visualization.visual;
        return visualization with
        {
            visual = visual with { picture = item.GetSprite(), model = visual.model ?? item.template?.model },
            tooltip = item,
        };
    }

    public override Delivery CreateDelivery() => new(HandOver);

    protected override bool MayAppear() => !item.IsOwned && base.MayAppear();

    protected override void Validate()
    {
        base.Validate();
        if (slotTarget is null) return;

        string? problem = !TriesToPlace
            ? $"does nothing without \"{nameof(tryPlaceWhenPurchased)}\" or \"{nameof(forcePlaceWhenPurchased)}\""
            : !slotTarget.Accepts(item.GetAttributes()) ? $"does not accept {item.name}" : null;
        if (problem is not null) throw new ContentError(problem, $".{nameof(slotTarget)}");
    }

    void HandOver()
    {
        if (addToOwned) item.AddToOwned();
        TryPlace();
    }

    void TryPlaceInShopCollection() => (preferredReferenceCollection ?? ShopManager.CurrentShopSlots)
        ?.PlaceItemAtFirstFreeMatchingSlot(item, onFailedPlaceAtAnySlot: forcePlaceWhenPurchased);
}
