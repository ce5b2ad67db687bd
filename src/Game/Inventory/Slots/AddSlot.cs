using Engine;
using Framework;
using static Framework.SceneLoader;

namespace Game;

/// <summary>
/// An effect by which an item brings along a slot, such as the top of a chest, for as long as the item is placed. The
/// slot is not withdrawn when the effect is stopped, but when the item leaves its last slot.
/// </summary>
public sealed class AddSlot : Effect
{
    // What stood in a slot that was withdrawn. It returns with the slot, while the player is still furnishing.
    static readonly Dictionary<SlotReference, EquipableItem> cachedSlots = [];

    public required SlotReference slotReference;

    EquipableItem? root;

    /// <summary>Forgets the items that were to return with their slots, as when a saved layout is set up.</summary>
    public static void ResetCachedSlots() => cachedSlots.Clear();

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (root is not null) return;

        if (gameplayEffect.source is not EquipableItem item)
        {
            Log.Warning(
                "Add Slot is used as an effect but isn't placed on an Equipable item. This is unsupported. "
                + $"It runs for {gameplayEffect.source}.");
            return;
        }

        root = item;
        item.OnPlacementChanged += WithdrawUnlessPlaced;
        item.AddSubSlot(slotReference);
        WithdrawUnlessPlaced();
        if (root is not null) ReturnCachedItem();
    }

    static void ForgetOutsideFurnishing(SceneLoadingState state)
    {
        if (state is SceneLoadingState.BeforeActivatingScene && !IsCustomizationScene) ResetCachedSlots();
    }

    void WithdrawUnlessPlaced()
    {
        if (root is not { IsPlaced: false } item) return;

        root = null;
        item.OnPlacementChanged -= WithdrawUnlessPlaced;
        CacheItem();
        slotReference.Clear();
        item.RemoveSubSlot(slotReference);
    }

    void CacheItem()
    {
        if (slotReference.GetItem() is { } occupant) cachedSlots[slotReference] = occupant;
        else cachedSlots.Remove(slotReference);

        OnLocationLoadingStateChanged -= ForgetOutsideFurnishing;
        OnLocationLoadingStateChanged += ForgetOutsideFurnishing;
    }

    void ReturnCachedItem()
    {
        if (!cachedSlots.TryGetValue(slotReference, out var item) || !item.IsOwned) return;
        if (!item.onlyInOneSlot || !item.IsPlaced) item.PlaceAt(slotReference);
    }
}
