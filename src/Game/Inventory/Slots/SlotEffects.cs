using Framework;

namespace Game;

/// <summary>An effect that empties a slot and keeps items out of it until it is stopped.</summary>
public sealed class LockSlot : Effect, IStoppableEffect
{
    public required SlotReference slotReference;

    bool isLocking;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        isLocking = false;
        Slots.Instance.lockedSlots.Remove(slotReference);
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (!isLocking) Slots.Instance.lockedSlots.Add(slotReference);
        isLocking = true;
        slotReference.Clear();
    }
}

/// <summary>An effect that takes the item out of a slot.</summary>
public sealed class ClearSlot : LastingEffect
{
    public required SlotReference slot;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => slot.Clear();
}

/// <summary>An effect that takes every item out of a slot collection.</summary>
public sealed class ClearSlotCollection : LastingEffect
{
    public required SlotReferenceCollection collection;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => collection.ClearAllSlots();
}

/// <summary>An effect that does nothing but describe the item in a slot, such as what stands on a chest.</summary>
public sealed class DescribeNestedSlot : Effect, IDescribable
{
    public required SlotReference slot;

    /// <summary>The description, with the tokens "$Title" and "$Description".</summary>
    public LocalizedString format = "Nested_Slot_Format";

    /// <summary>What stands for the item's title while the slot is empty.</summary>
    public LocalizedString emptyName = "None";

    public string GetDescription(GameplayEffect gameplayEffect)
    {
        var item = slot.GetItem();
        return format.GetModifiedProperty(
            new StaticReplacementPair("$Title", item?.GetTitle() ?? emptyName.GetProperty()),
            new StaticReplacementPair("$Description", item?.gameplayEffect.GetNestedEffects() ?? ""));
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect) { }
}
