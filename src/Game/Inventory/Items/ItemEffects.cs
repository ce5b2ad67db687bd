using Engine;
using Framework;

namespace Game;

/// <summary>An effect that gives an item to the player, places it in the shop, or both.</summary>
public sealed class AddItem : Effect, IStoppableEffect, IDescribable
{
    const string OC_LENT = "Lent";

    public required EquipableItem _item;

    /// <summary>The slot in which to place the item, or null.</summary>
    public SlotReference? slotToPlaceItAt;

    /// <summary>Whether to place the item anywhere in the current shop instead, unless it is there already.</summary>
    public bool forcePlace;

    /// <summary>Whether the player comes to own the item.</summary>
    public bool addToOwned;

    /// <summary>Whether the gift is marked as new and announced.</summary>
    public bool withPopUp = true;

    /// <summary>Whether the item is taken away again when the effect is stopped.</summary>
    public bool removeOnStop;

    public LocalizedString? description;

    bool isGift;            // false if the player had the item before

    public string GetDescription(GameplayEffect gameplayEffect) => description?.GetProperty() ?? "";

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        if (!removeOnStop) return;

        _item.ResetOccured(OC_LENT);
        if (isGift) _item.RemoveFromOwned();
        else if (forcePlace) _item.RemoveFromAllSlots();
        else if (slotToPlaceItAt is not null) _item.RemoveFrom(slotToPlaceItAt);
        isGift = false;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        isGift |= addToOwned && !_item.IsOwned;
        if (forcePlace)
        {
            if (!_item.IsPlacedInShop) _item.ForcePlaceAnywhereInShop();
        }
        else if (slotToPlaceItAt is not null)
        {
            _item.PlaceAt(slotToPlaceItAt);
        }

        if (addToOwned) Slots.Instance.AddToOwned(_item, notify: withPopUp);
        if (isGift && removeOnStop) _item.SetOccured(OC_LENT);
    }

    // The item and its place are saved with the run, and so is whether it has to be given back.
    protected override void ResumeEffect(GameplayEffect gameplayEffect) => isGift = _item.HasOccured(OC_LENT);
}

/// <summary>An effect that takes an item out of all its slots.</summary>
public sealed class RemoveItem : LastingEffect
{
    public required EquipableItem _item;

    /// <summary>Whether the player also loses the item.</summary>
    public bool alsoRemoveFromOwned;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (alsoRemoveFromOwned) _item.RemoveFromOwned();
        else _item.RemoveFromAllSlots();
    }
}

/// <summary>An effect that takes a used-up item away from the player, such as a herring after three days.</summary>
public sealed class SpoilItem : LastingEffect
{
    public required EquipableItem itemToSpoil;

    /// <summary>Raised with an item that spoils, while the player still has it.</summary>
    public static event Action<EquipableItem>? itemSpoiled;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        itemSpoiled.InvokeSafely(itemToSpoil, nameof(SpoilItem));
        itemToSpoil.RemoveFromOwned();
    }
}
