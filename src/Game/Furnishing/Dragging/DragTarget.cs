using Engine;
using Framework;

namespace Game;

/// <summary>
/// Lets the player drag items from and to one slot of the shop. While an item in hand is held over the slot, the slot
/// shows it.
/// </summary>
public sealed class DragTarget(SlotDisplay slotDisplay) : Component, IDraggableSource, IDragTarget
{
    bool _ispreviewing;

    /// <summary>Raised after an item was dropped here.</summary>
    public event Action? onDrop;

    public SlotReference slotReference => slotDisplay.slotReference;

    public EquipableItem? myItem
    {
        get => GetMyItem();
        set
        {
            if (value is null) GetMyItem()?.RemoveFrom(slotReference);
            else value.PlaceAt(slotReference);
        }
    }

    IDraggableSource Source => this;

    public EquipableItem? GetMyItem() => Slots.Instance.GetItemAt(slotReference);

    /// <summary>Places the dragged item in the slot. The item that stood there becomes unplaced.</summary>
    public void Drop(EquipableItem item)
    {
        if (!IDraggableSource.isDragging) return;

        item.PlaceAt(slotReference);
        UISounds.Play("sound_ThingDown");
        ScriptableEvent.TryInvoke("event_OnItemPlaced");
        slotDisplay.UpdateSlotDisplay();
        _ispreviewing = false;
        Source.Select();
        onDrop?.Invoke();
    }

    /// <summary>Takes the item out of the slot.</summary>
    public void Remove()
    {
        Source.Deselect();
        var item = GetMyItem();
        EquipedItemEffectTooltip.StopInspecting(item);
        if (item is null) return;

        item.RemoveFrom(slotReference);
        ScriptableEvent.TryInvoke("event_OnItemRemoved");
    }

    protected override void OnCreated()
    {
        var focus = Object.Get<NavigatableElement>()!;
        focus.onSelected += OnFocusGained;
        focus.onDeselected += OnFocusLost;
    }

    protected override void OnEnabled()
    {
        // An item in hand has left its slot for the eye, unless the slot is the one that it is held over.
        if (IDraggableSource.draggedItem is { } dragged && GetMyItem() == dragged)
        {
            bool isHeldHere = NavigatableBase.currentElement?.Object == Object;
            if (isHeldHere) slotDisplay.PlayPreviewEffects();
            else slotDisplay.ShowItem(null);
        }

        IDraggableSource.onItemDragged += OnItemDragged;
        IDraggableSource.onDraggingChanged += EndPreview;
    }

    protected override void OnDisabled()
    {
        IDraggableSource.onItemDragged -= OnItemDragged;
        IDraggableSource.onDraggingChanged -= EndPreview;
    }

    void OnItemDragged()
    {
        if (IDraggableSource.currentSource == this) slotDisplay.PlayPickupEffects();
    }

    void OnFocusGained()
    {
        if (IDraggableSource.draggedItem is { } dragged)
        {
            slotDisplay.ShowItem(dragged);
            slotDisplay.PlayPreviewEffects();
            DragableObject.Dragged?.SetGhosting(true);
            _ispreviewing = true;
        }
        else if (GetMyItem() is not null)
        {
            Source.Select();
        }
    }

    void OnFocusLost()
    {
        if (IDraggableSource.isDragging)
        {
            if (IDraggableSource.currentSource == this) slotDisplay.ShowItem(null);
            else slotDisplay.UpdateSlotDisplay();
            DragableObject.Dragged?.SetGhosting(false);
        }
        else if (GetMyItem() is not null)
        {
            Source.Deselect();
        }
        _ispreviewing = false;
    }

    /// <summary>
    /// Shows the slot's own item again if the drag has ended elsewhere, as by a press that cancels it. The item may have
    /// been hidden because it was in hand.
    /// </summary>
    void EndPreview()
    {
        if (IDraggableSource.isDragging) return;

        bool hidesItem = slotDisplay.representation is null && GetMyItem() is not null;
        if (_ispreviewing || hidesItem) slotDisplay.UpdateSlotDisplay();
        _ispreviewing = false;
    }
}
