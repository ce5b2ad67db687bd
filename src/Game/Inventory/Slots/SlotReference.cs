using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is one place in the shop for an item or a coat of paint. Its attribute masks decide which items it
/// accepts. It is also the key of that place's shared colour.
/// </summary>
public sealed class SlotReference : Asset
{
    /// <summary>The attributes that an item must all have, unless it has one of <see cref="orAttributes"/>.</summary>
    public BoostableAttribute[] andAttributes = [];

    /// <summary>Attributes of which any one lets an item in that lacks some of <see cref="andAttributes"/>.</summary>
    public BoostableAttribute[] orAttributes = [];

    /// <summary>Attributes of which any one keeps an item out.</summary>
    public BoostableAttribute[] notAttributes = [];

    /// <summary>The slot's score when an item is forced into the shop. The highest wins.</summary>
    public int placementPriority = 1;

    public bool isFree => GetItem() is null;

    /// <summary>Returns the item that stands in the slot, or null.</summary>
    public EquipableItem? GetItem() => Slots.Instance.GetItemAt(this);

    /// <summary>Takes the item out of the slot, if there is one.</summary>
    public void Clear() => GetItem()?.RemoveFrom(this);

    /// <summary>Returns whether the slot accepts an item with some attributes. A locked slot accepts none.</summary>
    public bool AttributesAreValid(BoostableAttribute[] attributes) =>
        !Slots.Instance.lockedSlots.Contains(this) && Accepts(attributes);

    /// <summary>Returns whether the slot, while it is not locked, accepts an item with some attributes.</summary>
    public bool Accepts(BoostableAttribute[] attributes)
    {
        bool qualifies = andAttributes.All(attributes.Contains) || orAttributes.Any(attributes.Contains);
        return qualifies && !notAttributes.Any(attributes.Contains);
    }

    /// <summary>
    /// Appends this slot and, depth first, the slots that the item placed in it brings along. A slot that the target
    /// holds already is not entered again, so the walk ends even if an item stands in a slot of its own.
    /// </summary>
    public void AppendUniqueSlots(ICollection<SlotReference> slots)
    {
        if (slots.Contains(this)) return;

        slots.Add(this);
        if (GetItem() is not { IsPlaced: true } item) return;

        for (int i = 0; i < item.addedSlots.Count; i++) item.addedSlots[i].AppendUniqueSlots(slots);
    }

    /// <summary>Appends the item in this slot and, depth first, those in the slots that it brings along.</summary>
    public void AppendUniqueItemsInThisSlot(ICollection<EquipableItem> items)
    {
        if (GetItem() is not { } item || items.Contains(item)) return;

        items.Add(item);
        for (int i = 0; i < item.addedSlots.Count; i++) item.addedSlots[i].AppendUniqueItemsInThisSlot(items);
    }

    /// <summary>
    /// Calls a function for this slot and each slot below it until it returns true. Returns whether it did.
    /// </summary>
    public bool DoForEachSubSot(Func<SlotReference, bool> callback)
    {
        using var slots = InsertionSortedHashSet.Get<SlotReference>();
        AppendUniqueSlots(slots);
        return slots.Any(callback);
    }

    /// <summary>Returns whether a slot is this one, or lies below it at any depth.</summary>
    public bool DoesAnySlotContainSlot(SlotReference slot) => DoForEachSubSot(other => other == slot);
}
