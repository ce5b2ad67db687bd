using Engine;
using Framework;

namespace Game;

/// <summary>
/// Decides whether a slot of the furnishing screen is marked, and whether the player can reach it. While an item is
/// selected, the slots that accept it are; otherwise those that the screen's attribute mask shows.
/// </summary>
public sealed class SlotLayerMask(SlotDisplay slotDisplay) : Component
{
    /// <summary>The filters under which the slot can be reached while nothing is selected.</summary>
    public BoostableAttribute[] baseAttribute = [];

    /// <summary>The shapes by which the pointer finds the slot.</summary>
    public Collider[] colliders = [];

    /// <summary>Called when the slot is to be marked, and when not.</summary>
    public Action? showSlot, hideSlot;

    /// <summary>
    /// Called when the item in the slot is selected, wherever that happens, and when it no longer is.
    /// </summary>
    public Action? onItemInSlotSelected, onItemInSlotDeselected;

    bool displayIfNoSlotSelected = true;

    /// <summary>Whether the slot is on the side of the wagon that is not shown.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>
    /// Whether the player can do something with the slot now: put the item in hand into it, or with none in hand pick
    /// one up from it.
    /// </summary>
    public bool HasUse => IDraggableSource.draggedItem is { } item
        ? item.CanBePlacedAt(slotDisplay.slotReference)
        : displayIfNoSlotSelected && Item is not null;

    EquipableItem? Item => slotDisplay.slotReference.GetItem();

    /// <summary>Locks the slot, so that no pointer hits it, or unlocks it.</summary>
    public void SetLock(bool state)
    {
        IsLocked = state;
        OnAttributeMaskChanged(CustomizationUIManager.attributeMask);

        // An item in hand keeps its places marked when the player looks at the wagon's other side.
        if (IDraggableSource.isDragging) OnSelectedItem(IDraggableSource.draggedItem);
    }

    protected override void OnCreated()
    {
        IDraggableSource.onSelectedItem += OnSelectedItem;
        IDraggableSource.onDeselected += OnDeselected;
        CustomizationUIManager.onAttributeMaskChanged += OnAttributeMaskChanged;
        OnAttributeMaskChanged(CustomizationUIManager.attributeMask);
    }

    protected override void OnDestroyed()
    {
        IDraggableSource.onSelectedItem -= OnSelectedItem;
        IDraggableSource.onDeselected -= OnDeselected;
        CustomizationUIManager.onAttributeMaskChanged -= OnAttributeMaskChanged;
    }

    void OnAttributeMaskChanged(IReadOnlyList<BoostableAttribute> mask)
    {
        displayIfNoSlotSelected = baseAttribute.Any(mask.Contains);
        AdjustVisuals(false);
        AdjustColliders(displayIfNoSlotSelected);
    }

    void OnSelectedItem(EquipableItem? item)
    {
        bool isActive = item?.CanBePlacedAt(slotDisplay.slotReference) ?? displayIfNoSlotSelected;
        AdjustVisuals(isActive);
        AdjustColliders(isActive);
        if (item is not null && item == Item) onItemInSlotSelected?.Invoke();
    }

    void OnDeselected(EquipableItem? item)
    {
        bool isActive = displayIfNoSlotSelected && Item is not null;
        AdjustVisuals(false);
        AdjustColliders(isActive);
        if (item is not null && item == Item) onItemInSlotDeselected?.Invoke();
    }

    void AdjustVisuals(bool active) => (active ? showSlot : hideSlot)?.Invoke();

    void AdjustColliders(bool active)
    {
        foreach (var collider in colliders) collider.Enabled = active && !IsLocked;
    }
}
