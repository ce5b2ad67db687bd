using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is a thing which the player can own and place in the shop's slots, such as a bookcase or a fern. Its
/// gameplay effect runs exactly while it stands in the shop. Ownership and placement are saved by <see cref="Slots"/>.
/// </summary>
public sealed class EquipableItem
    : Asset, ITooltip, INewable<EquipableItem>, ISetupableAtom, IGameplayEffect, ICrossValidatable
{
    public const string OC_ADDED = "Added", OC_EQUIPPED = "Equipped";

    /// <summary>The model that is shown in the item's slot, or null for an item that stands nowhere.</summary>
    public ItemTemplate? template;

    public Picture? icon;

    /// <summary>Whether item lists show a check mark while the item is placed.</summary>
    public bool _showCheckmark = true;

    /// <summary>What the item does. Its attributes are the item's, and decide which slots accept it.</summary>
    public GameplayEffect gameplayEffect = new();

    /// <summary>Whether placing the item in a slot takes it out of the slots that it held before.</summary>
    public bool onlyInOneSlot = true;

    /// <summary>Whether the item's effect needs a slot of the current shop. If not, any slot will do.</summary>
    public bool mustBeInShop = true;

    /// <summary>How strongly the item keeps its slot when another is forced into the shop. Lowest goes first.</summary>
    public int stayInPlacePriority;

    /// <summary>The events to fire when a drag of the item begins or ends, and after the item was placed.</summary>
    public ScriptableEvent[] onBeginDrag = [], onEndDrag = [], onPlaced = [];

    /// <summary>The events to fire when the player gains or loses the item.</summary>
    public ScriptableEvent[] ownershipChanged = [];

    readonly List<SlotReference> occupiedSlots = [];
    readonly List<SlotReference> subSlots = [];
    bool isActive;

    /// <summary>Raised whenever any item enters a slot.</summary>
    public static event Action? onEquipp;

    /// <summary>Raised whenever any item leaves a slot.</summary>
    public static event Action? onUnEquipp;

    /// <summary>Raised when the item enters or leaves a slot, with whether it is now placed anywhere.</summary>
    public event Action<bool>? placementChanged;

    /// <summary>Raised when a drag of the item begins or ends, with whether it is being dragged now.</summary>
    public event Action<bool>? dragChanged;

    /// <summary>Raised when the item enters or leaves a slot. Its effect has started or stopped by then.</summary>
    public event Action? OnPlacementChanged;

    public Action? onNewnessChanged { get; set; }

    /// <summary>The slots that the item occupies, in the order in which it was placed there.</summary>
    public IReadOnlyList<SlotReference> currentSlots => occupiedSlots;

    /// <summary>The slots that the item brings along, such as the top of a chest.</summary>
    public IReadOnlyList<SlotReference> addedSlots => subSlots;

    public bool IsOwned => Slots.Instance.ownedItems.Contains(this);
    public bool IsPlaced => occupiedSlots.Count > 0;
    public bool IsPlacedInShop => IsPlaced && ShopManager.IsEquippedInShop(this);

    public BoostableAttribute[] GetAttributes() => gameplayEffect.attributes;
    public bool HasAttribute(BoostableProperty attribute) => Array.IndexOf(GetAttributes(), attribute) >= 0;
    public string GetTitle() => gameplayEffect.EffectTitle;
    public TooltipData GetTooltipData() => gameplayEffect.GetTooltipData();

    /// <summary>Returns the icon, or else a picture of the model. An item without either has none.</summary>
    public Picture? GetSprite() => icon ?? template?.GetPicture();

    GameplayEffect IGameplayEffect.Get() => gameplayEffect;

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        if (gameplayEffect.localizableName.IsKeyNullOrEmpty)
            throw new ContentError("is missing, and so the title", ".gameplayEffect.localizableName");
        if (template is null && icon is null) throw new ContentError("this thing needs a template or an icon");
    }

    /// <summary>Gives the item to the player, marked as new and announced.</summary>
    public void AddToOwned() => Slots.Instance.AddToOwned(this, notify: true);

    /// <summary>Gives the item to the player without a new mark or an announcement.</summary>
    public void AddToOwnedSilent() => Slots.Instance.AddToOwned(this, notify: false);

    /// <summary>Takes the item out of every slot and away from the player.</summary>
    public void RemoveFromOwned()
    {
        Slots.Instance.RemoveCompletely(this);
        SetNotNew();
    }

    public void SetNotNew() => Newable<EquipableItem>.Instance.Remove(this);

    /// <summary>Returns whether a slot accepts the item. <see cref="PlaceAt"/> does not ask.</summary>
    public bool CanBePlacedAt(SlotReference slot) => slot.AttributesAreValid(GetAttributes());

    /// <summary>Places the item in a slot and evicts the slot's occupant. Null takes it out of all slots.</summary>
    public void PlaceAt(SlotReference? position)
    {
        if (position is null)
        {
            RemoveFromAllSlots();
            return;
        }
        if (occupiedSlots.Contains(position)) return;

        SlotReference[] slotsToLeave = onlyInOneSlot ? [.. occupiedSlots] : [];
        position.Clear();

        Slots.Instance.equipedItems[position] = this;
        Slots.MarkStateChanged();
        this.SetOccured(OC_EQUIPPED);
        Occupy(position);
        AnnounceOccupation();
        Slots.RaiseSlotChanged(position);
        ScriptableEvent.InvokeAll(onPlaced);

        // Leaving last keeps the effect running while the item moves within the shop.
        foreach (var slot in slotsToLeave) RemoveFrom(slot);
    }

    /// <summary>Places the item in the first free slot of the current shop that accepts it, if there is one.</summary>
    public void PlaceAnywhereInShop() =>
        ShopManager.CurrentShopSlots?.PlaceItemAtFirstFreeMatchingSlot(this, onFailedPlaceAtAnySlot: false);

    /// <summary>Places the item in the current shop, evicting another item if no free slot accepts it.</summary>
    public void ForcePlaceAnywhereInShop() =>
        ShopManager.CurrentShopSlots?.PlaceItemAtFirstFreeMatchingSlot(this, onFailedPlaceAtAnySlot: true);

    /// <summary>Takes the item out of one slot. Does nothing if it is not there.</summary>
    public void RemoveFrom(SlotReference slot)
    {
        if (!occupiedSlots.Remove(slot)) return;

        if (slot.GetItem() == this) Slots.Instance.equipedItems.Remove(slot);
        Slots.MarkStateChanged();

        Slots.RaiseSlotChanged(slot);
        AnnouncePlacement();
        placementChanged.InvokeSafely(IsPlaced, this);
        onUnEquipp.InvokeSafely(this);
    }

    public void RemoveFromAllSlots()
    {
        foreach (var slot in occupiedSlots.ToArray()) RemoveFrom(slot);
    }

    /// <summary>Puts another item into each of this item's slots that accepts it. False if none does.</summary>
    public bool TryReplaceWith(EquipableItem other)
    {
        var acceptingSlots = occupiedSlots.FindAll(other.CanBePlacedAt);
        foreach (var slot in acceptingSlots) other.PlaceAt(slot);
        return acceptingSlots.Count > 0;
    }

    /// <summary>Makes a slot part of every shop in which this item stands, for as long as it stands there.</summary>
    public void AddSubSlot(SlotReference slot)
    {
        if (subSlots.Contains(slot)) return;

        subSlots.Add(slot);
        SlotReferenceCollection.NotifySlotsChanged();
    }

    /// <summary>Withdraws a slot that this item brought along. An item in that slot stays there.</summary>
    public void RemoveSubSlot(SlotReference slot)
    {
        if (subSlots.Remove(slot)) SlotReferenceCollection.NotifySlotsChanged();
    }

    /// <summary>Announces that the player has begun to drag the item.</summary>
    public void BeginDrag()
    {
        ScriptableEvent.InvokeAll(onBeginDrag);
        dragChanged.InvokeSafely(true, this);
    }

    /// <summary>Announces that the drag has ended, unless the scene is changing.</summary>
    public void EndDrag()
    {
        if (SceneLoader.isLoadingScene) return;

        dragChanged.InvokeSafely(false, this);
        ScriptableEvent.InvokeAll(onEndDrag);
    }

    public void Setup() => ShopManager.OnShopChanged += OnShopPlacementChanged;

    /// <summary>Stops the item's effect and forgets where it stands, without changing what is saved.</summary>
    internal void Dispose()
    {
        placementChanged = null;
        dragChanged = null;
        occupiedSlots.Clear();
        Slots.MarkStateChanged();
        isActive = false;
        gameplayEffect.Dispose();
    }

    /// <summary>Notes that <see cref="Slots.equipedItems"/> assigns a slot to the item, but starts nothing.</summary>
    internal void Occupy(SlotReference position)
    {
        if (!occupiedSlots.Contains(position)) occupiedSlots.Add(position);
        Slots.MarkStateChanged();
    }

    /// <summary>Announces the slots that the item occupies, which starts its effect.</summary>
    internal void AnnounceOccupation()
    {
        placementChanged.InvokeSafely(IsPlaced, this);
        AnnouncePlacement();
        onEquipp.InvokeSafely(this);
    }

    void AnnouncePlacement()
    {
        Log.Guard(this, static item => item.OnShopPlacementChanged());
        OnPlacementChanged.InvokeSafely(this);

        // The slots that the item brings along have come or gone with it, and so have the items in them.
        if (subSlots.Count > 0) SlotReferenceCollection.NotifySlotsChanged();
    }

    void OnShopPlacementChanged()
    {
        bool shouldRun = mustBeInShop ? IsPlacedInShop : IsPlaced;
        if (shouldRun == isActive) return;

        isActive = shouldRun;
        if (shouldRun) gameplayEffect.Start(this);
        else gameplayEffect.Dispose();
    }
}
