using System.Numerics;
using Framework;

namespace Game;

/// <summary>
/// Something on the furnishing screen that offers an item to pick up: a card of the item list or a slot of the shop.
/// The static members tell which item is selected and which is being dragged.
/// </summary>
public interface IDraggableSource
{
    /// <summary>Raised with the item, or null, when another item is selected.</summary>
    static event Action<EquipableItem?>? onSelectedItem;

    /// <summary>Raised with the source's item, or null, when the selection is cleared.</summary>
    static event Action<EquipableItem?>? onDeselected;

    /// <summary>Raised after another item, or none, has been selected.</summary>
    static event Action? onSelectionChanged;

    /// <summary>Raised when an item is about to be picked up.</summary>
    static event Action? onItemDragged;

    /// <summary>Raised when a drag has begun or ended.</summary>
    static event Action? onDraggingChanged;

    /// <summary>The source whose item is being dragged, or null.</summary>
    static IDraggableSource? currentSource { get; private set; }

    /// <summary>The item that the player looks at or drags, or null.</summary>
    static EquipableItem? currentlySelectedItem { get; private set; }

    static EquipableItem? draggedItem => currentSource?.myItem;
    static bool isDragging => draggedItem is not null;
    static bool isSelecting => currentlySelectedItem is not null;

    /// <summary>The screen on which items are dragged.</summary>
    static CustomizationUIManager stockingManager => UIManager.GetScreen<CustomizationUIManager>();

    /// <summary>The item on offer, or null. Setting it replaces the source's item.</summary>
    EquipableItem? myItem { get; set; }

    /// <summary>Picks the source's item up, which also selects it. Does nothing if there is none.</summary>
    void BeginDragging()
    {
        if (myItem is not { } item) return;

        currentSource = this;
        if (currentlySelectedItem != item) Select();
        UISounds.Play("sound_ThingUp");
        onItemDragged?.Invoke();
        item.BeginDrag();
        onDraggingChanged?.Invoke();
    }

    /// <summary>
    /// Drops the dragged item on a target. Without one, an item from a slot leaves that slot, and one from the list
    /// stays where it was.
    /// </summary>
    void StopDragging(OnStopEventData data)
    {
        if (!isDragging || myItem is not { } item) return;

        if (data.target is { } target)
        {
            bool endsDrag = this == currentSource && (item.onlyInOneSlot || !data.FromClick);
            if (endsDrag) item.EndDrag();
            target.Drop(item);
            if (endsDrag) PutDown();
            return;
        }

        item.EndDrag();
        UISounds.Play("sound_ThingDown");
        if (this is IDragTarget slot)
        {
            slot.Remove();
        }
        else
        {
            Deselect();
            EquipedItemEffectTooltip.StopInspecting(item);
        }
        if (this == currentSource) PutDown();
    }

    /// <summary>Puts the dragged item back to where it was picked up.</summary>
    void StopDraggingThis() => StopDragging(new(this as IDragTarget, FromClick: false));

    /// <summary>Empties the source's slot or, if it is a card of the list, takes its item out of every slot.</summary>
    void TakeOut()
    {
        if (myItem is not { IsPlaced: true } item) return;

        UISounds.Play("sound_ThingUp");
        if (this is IDragTarget slot)
        {
            slot.Remove();
            return;
        }

        item.RemoveFromAllSlots();
        ScriptableEvent.TryInvoke("event_OnItemRemoved");
    }

    /// <summary>Moves the item in hand to a position on the screen.</summary>
    void OnDrag(DragEventData data) =>
        DragAndDropManager.Instance?.SetPointerPositionFromScreenSpace(data.screenspacePosition);

    void Deselect()
    {
        bool wasSelected = currentlySelectedItem is not null;
        onDeselected?.Invoke(myItem);
        currentlySelectedItem = null;
        onSelectionChanged?.Invoke();
        if (wasSelected) ScriptableEvent.TryInvoke("event_OnItemDeselected");
    }

    /// <summary>Selects the source's item, which is then no longer marked as new.</summary>
    void Select()
    {
        var item = myItem;
        bool isNewlySelected = item != currentlySelectedItem;
        if (isNewlySelected) onSelectedItem?.Invoke(item);
        currentlySelectedItem = item;
        item?.SetNotNew();
        onSelectionChanged?.Invoke();
        if (isNewlySelected && item is not null) ScriptableEvent.TryInvoke("event_OnItemSelected");
    }

    private static void PutDown()
    {
        currentSource = null;
        onDraggingChanged?.Invoke();
    }

    /// <param name="target">Where the drag ends, or null for nowhere.</param>
    /// <param name="FromClick">
    /// Whether the target was clicked while the item was in hand. An item that may stand in several slots then stays in
    /// hand.
    /// </param>
    readonly record struct OnStopEventData(IDragTarget? target, bool FromClick);

    /// <param name="screenspacePosition">In pixels from the bottom left of the window.</param>
    readonly record struct DragEventData(Vector3 screenspacePosition);
}
