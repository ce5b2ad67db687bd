using Engine;
using Framework;

namespace Game;

/// <summary>
/// Makes a slot of the shop usable on the furnishing screen: it can be pointed at, focused, filled and emptied.
/// </summary>
public static class FurnishingSlot
{
    extension(SlotDisplay display)
    {
        /// <summary>
        /// What lets the player drag items from and to the slot, or null outside the furnishing screen.
        /// </summary>
        public DragTarget? myTarget => display.Object.Get<DragTarget>();
    }

    /// <summary>Adds what the player needs to a slot's display. Call it before the display enters the world.</summary>
    /// <param name="markerLayer">The UI element, as large as the screen, to which the slot's marker is added.</param>
    public static void Prepare(SlotDisplay display, UIObject markerLayer)
    {
        var slot = display.slotReference;
        var kind = SlotKind.Of(slot.andAttributes) ?? new();
        var box = kind.CreateCollider();
        var focus = new NavigatableElement3D
        {
            collider = box,
            selectOutsideOfScreenBounds = true,             // while the view glides to the other side
            onVariableAction = { Active = true },
            moveBehavior = new SlotNavigation { wrapAround = false },       // or "up" would lead down to the exit
        };
        focus.onSelected += () => IfNothingIsDragged(display.PlayHoverEffects);
        focus.onDeselected += () => IfNothingIsDragged(display.PlayUnHoverEffects);

        var marker = markerLayer.Add(new SlotMarker(focus));
        marker.Add(new IndoorOutdoorMaskListener { isIndoor = kind.isIndoor });
        display.slotCircle = marker;
        display.onItemPreviewed += () => marker.IsPreviewing = true;
        display.onItemPreviewEnded += () => marker.IsPreviewing = false;

        var target = new DragTarget(display);
        target.onDrop += display.PlayPlacementEffects;
        target.onDrop += () => marker.HoldsSelectedItem = true;         // what was dropped stays selected

        var layer = new SlotLayerMask(display)
        {
            baseAttribute = [.. IDraggableSource.stockingManager.defaultAttributes, .. slot.andAttributes],
            colliders = [box],
            showSlot = marker.Show,
            hideSlot = marker.Hide,
            onItemInSlotSelected = () => marker.HoldsSelectedItem = true,
            onItemInSlotDeselected = () => marker.HoldsSelectedItem = false,
        };
        var presence = new SlotNavigationMask(new IsSlotDisplayInCurrentShop(display), focus)
        {
            colliders = [box],
        };
        focus.navigatableConditional = () =>
            presence.Evaluate() && !layer.IsLocked && (layer.HasUse || focus.Selected);

        Component[] components =
        [
            box, focus, target,
            new SlotDragControllerMouseKeyboard(),
            new SlotDragControllerJoystick(target),
            presence,
            layer,
            new IndoorOutdoorMaskListener
            {
                isIndoor = kind.isIndoor, setOwnStateToThatOfObservedState = false, _slotLayerMask = layer,
            },
            new SlotVisMask(new IsAnyItemInSlotDisplay(display))
            {
                showSlot = () => marker.IsTaken = true,
                hideSlot = () => marker.IsTaken = false,
            },
            new MarkerOwner(marker),
        ];
        foreach (var component in components) display.Object.Add(component);

        // What stands in front of the wagon would hide its inside. Paint stays on.
        bool standsInFront = kind is { isIndoor: false, activationEffect: not null };
        if (standsInFront) display.Object.Parent!.Add(new IndoorOutdoorMaskListener { isIndoor = false });
    }

    static void IfNothingIsDragged(Action play)
    {
        if (!IDraggableSource.isDragging) play();
    }

    /// <summary>
    /// A navigation strategy that picks what is nearest in the pressed direction, but with an item in hand only another
    /// slot that accepts it.
    /// </summary>
    sealed class SlotNavigation : GetNextDirection
    {
        protected override bool ShouldBeConsidered(NavigatableBase candidate) =>
            base.ShouldBeConsidered(candidate)
            && (!IDraggableSource.isDragging || candidate.Object.Get<DragTarget>() is not null);
    }

    /// <summary>Removes a slot's marker from the UI together with the slot.</summary>
    sealed class MarkerOwner(SlotMarker marker) : Component
    {
        protected override void OnDestroyed() => marker.Destroy();
    }
}
