using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is the set of slots of one shop. Its queries also cover the slots that placed items bring along, at
/// any depth. A slot is "in the shop" if the current shop's collection has it too.
/// </summary>
public sealed class SlotReferenceCollection : Asset, IContentAtom, IPriorityAtom, IUpdatable
{
    /// <summary>The shop's own slots, in the order in which they are offered to items.</summary>
    public SlotReference[] _slots = [];

    /// <summary>The condition under which the collection can become the current shop at a scene change.</summary>
    public Conditional condition = new();

    public ContentPriority priority = 1;

    readonly HashSet<SlotReference> cachedSlots = [];
    readonly HashSet<EquipableItem> cachedItems = [];
    int? cachedState;

    /// <summary>Raised when slots that an item brings along may have joined or left the collection.</summary>
    public event Action? OnSlotsChanged;

    public bool IsAvailable => condition.Evaluate();

    public int GetPriority() => priority;

    /// <summary>Makes this collection the current shop.</summary>
    public void SetAsCurrent() => ShopManager.CurrentShopSlots = this;

    public bool ContainsSlot(SlotReference slot)
    {
        TryRefreshCache();
        return cachedSlots.Contains(slot);
    }

    /// <summary>Returns whether an item is placed in any slot of the collection.</summary>
    public bool ContainsItem(EquipableItem item)
    {
        TryRefreshCache();
        return cachedItems.Contains(item);
    }

    /// <summary>Appends each slot of the collection, followed by the slots that its item brings along.</summary>
    public void AppendAllUniqueSlots(ICollection<SlotReference> slots)
    {
        foreach (var slot in _slots) slot.AppendUniqueSlots(slots);
    }

    /// <summary>Returns all slots of the collection in order, as a pooled set that the caller disposes.</summary>
    public InsertionSortedHashSet<SlotReference> GetAllSubSlots()
    {
        var slots = InsertionSortedHashSet.Get<SlotReference>();
        AppendAllUniqueSlots(slots);
        return slots;
    }

    /// <summary>Calls a function for each slot in order until it returns true. Returns whether it did.</summary>
    public bool DoForEachSlot(Func<SlotReference, bool> callback) => FindSlot(callback) is not null;

    /// <summary>Appends each item that stands in the collection, once.</summary>
    public void AppendItems(ICollection<EquipableItem> items)
    {
        foreach (var slot in _slots) slot.AppendUniqueItemsInThisSlot(items);
    }

    /// <summary>Appends the collection's items to a set, then keeps only the set's items with an attribute.</summary>
    public void AppendActiveItemsWithAttribute(BoostableAttribute attribute, HashSet<EquipableItem> items)
    {
        AppendItems(items);
        items.RemoveWhere(item => !item.HasAttribute(attribute));
    }

    /// <summary>Returns whether any slot accepts an item, in the shop or not, free or not.</summary>
    public bool HasMatchingSlot(EquipableItem item) => DoForEachSlot(item.CanBePlacedAt);

    public bool HasMatchingSlotAndIsInShop(EquipableItem item) => TryGetFirstMatchingSlotForItemInShop(item, out _);
    public bool HasMatchingFreeSlot(EquipableItem item) => TryGetFirstMatchingFreeSlotForItemInShop(item, out _);

    /// <summary>Finds the first slot that is in the shop and accepts an item, free or not.</summary>
    public bool TryGetFirstMatchingSlotForItemInShop(EquipableItem item, [NotNullWhen(true)] out SlotReference? slot)
    {
        slot = FindSlot(candidate => AcceptsInShop(candidate, item));
        return slot is not null;
    }

    /// <summary>Finds the first free slot that is in the shop and accepts an item.</summary>
    public bool TryGetFirstMatchingFreeSlotForItemInShop(
        EquipableItem item, [NotNullWhen(true)] out SlotReference? slot)
    {
        slot = FindSlot(candidate => candidate.isFree && AcceptsInShop(candidate, item));
        return slot is not null;
    }

    /// <summary>
    /// Finds the best slot that is in the shop and accepts an item. A slot scores its placement priority, but at most
    /// its occupant's negated stay-in-place priority. The first wins a tie.
    /// </summary>
    public bool TryGetHighestPriorityMatchingSlotForItemInShop(
        EquipableItem item, [NotNullWhen(true)] out SlotReference? slot)
    {
        using var slots = GetAllSubSlots();
        slot = slots.Where(candidate => AcceptsInShop(candidate, item)).MaxBy(GetScore);
        return slot is not null;

        static int GetScore(SlotReference slot) => slot.GetItem() is { } occupant
            ? Math.Min(slot.placementPriority, -occupant.stayInPlacePriority)
            : slot.placementPriority;
    }

    /// <summary>Places an item in the first free slot in the shop that accepts it. False if it found none.</summary>
    /// <param name="onFailedPlaceAtAnySlot">Whether to evict another item if no such slot is free.</param>
    public bool PlaceItemAtFirstFreeMatchingSlot(EquipableItem item, bool onFailedPlaceAtAnySlot)
    {
        bool hasSlot = TryGetFirstMatchingFreeSlotForItemInShop(item, out var slot)
            || (onFailedPlaceAtAnySlot && TryGetHighestPriorityMatchingSlotForItemInShop(item, out slot));
        if (hasSlot) item.PlaceAt(slot);
        return hasSlot;
    }

    /// <summary>Counts the slots whose item has an attribute. An item in two slots counts twice.</summary>
    public int NumberOfItemsOfAttributeInCollection(BoostableProperty attribute, bool mustBeInShop)
    {
        using var slots = GetAllSubSlots();
        return slots.Count(slot => slot.GetItem()?.HasAttribute(attribute) == true && Counts(slot, mustBeInShop));
    }

    public bool DoesAnySlotContainItem(EquipableItem item, bool mustBeInShop) =>
        DoForEachSlot(slot => slot.GetItem() == item && Counts(slot, mustBeInShop));

    /// <summary>Takes every item out of the collection's slots.</summary>
    public void ClearAllSlots()
    {
        using var slots = GetAllSubSlots();
        foreach (var slot in slots) slot.Clear();
    }

    void IUpdatable.Setup(Action changed) => OnSlotsChanged += changed;
    void IUpdatable.Dispose(Action changed) => OnSlotsChanged -= changed;

    /// <summary>Tells the collections that slots which an item brings along have come or gone.</summary>
    internal static void NotifySlotsChanged()
    {
        Slots.MarkStateChanged();
        foreach (var collection in CMSManager.GetAtomsOfType<SlotReferenceCollection>())
            collection.OnSlotsChanged.InvokeSafely(collection);
    }

    static bool AcceptsInShop(SlotReference slot, EquipableItem item) =>
        item.CanBePlacedAt(slot) && ShopManager.ContainsSlot(slot);

    static bool Counts(SlotReference slot, bool mustBeInShop) => !mustBeInShop || ShopManager.ContainsSlot(slot);

    SlotReference? FindSlot(Func<SlotReference, bool> matches)
    {
        using var slots = GetAllSubSlots();
        return slots.FirstOrDefault(matches);
    }

    void TryRefreshCache()
    {
        if (cachedState == Slots.currentState) return;

        cachedSlots.Clear();
        cachedItems.Clear();
        AppendAllUniqueSlots(cachedSlots);
        foreach (var slot in cachedSlots)
        {
            if (slot.GetItem() is { IsPlaced: true } item) cachedItems.Add(item);
        }
        cachedState = Slots.currentState;
    }
}
