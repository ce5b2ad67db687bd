using Engine;
using Framework;

namespace Game;

/// <summary>Fills a list of the furnishing screen with a card for each of the player's items, oldest first.</summary>
sealed class EquipableItemsView(CardList list, UIObject canvasRoot) : Component
{
    readonly List<EquipableItemUISlot> _equipableItemUISlots = [];

    /// <summary>
    /// Creates the cards that are missing. Called behind the loading cover, it keeps that work out of the first frame.
    /// </summary>
    public void LoadSlots()
    {
        foreach (var item in Slots.Instance.ownedItems) OnAddedItemToOwned(item);

        // Whoever comes to this screen most likely wants to place something, so the focus begins there.
        var unplaced = _equipableItemUISlots.Find(static card => !card.EquipableItem.IsPlaced);
        unplaced?.Navigatable.selectOnStart = true;
    }

    protected override void OnEnabled()
    {
        Slots.onAddedItemToOwned += OnAddedItemToOwned;
        Slots.onRemovedItemFromOwned += OnRemovedItemFromOwned;
        CustomizationUIManager.onAttributeMaskChanged += OnAttributeMaskChanged;
        IDraggableSource.onDraggingChanged += ShowItemInHand;
        LoadSlots();
        OnAttributeMaskChanged(CustomizationUIManager.attributeMask);
    }

    protected override void OnDisabled()
    {
        Slots.onAddedItemToOwned -= OnAddedItemToOwned;
        Slots.onRemovedItemFromOwned -= OnRemovedItemFromOwned;
        CustomizationUIManager.onAttributeMaskChanged -= OnAttributeMaskChanged;
        IDraggableSource.onDraggingChanged -= ShowItemInHand;
        ClearCurrentItemUISlots();
    }

    void OnAddedItemToOwned(EquipableItem item)
    {
        if (_equipableItemUISlots.Exists(card => card.EquipableItem == item)) return;

        var card = list.Cards.Add(new EquipableItemUISlot(item, canvasRoot));
        card.OnAttributeMaskChanged(CustomizationUIManager.attributeMask);
        _equipableItemUISlots.Add(card);
    }

    void OnRemovedItemFromOwned(EquipableItem item)
    {
        if (_equipableItemUISlots.Find(card => card.EquipableItem == item) is not { } card) return;

        _equipableItemUISlots.Remove(card);
        card.Destroy();
    }

    void ClearCurrentItemUISlots()
    {
        foreach (var card in _equipableItemUISlots) card.Destroy();
        _equipableItemUISlots.Clear();
    }

    void OnAttributeMaskChanged(IReadOnlyList<BoostableAttribute> mask)
    {
        foreach (var card in _equipableItemUISlots) card.OnAttributeMaskChanged(mask);
        list.ReturnToStart();
    }

    void ShowItemInHand()
    {
        var dragged = IDraggableSource.draggedItem;
        foreach (var card in _equipableItemUISlots)
        {
            bool isInHand = card.EquipableItem == dragged;
            if (card.IsInHand != isInHand) card.IsInHand = isInHand;
        }
    }
}
