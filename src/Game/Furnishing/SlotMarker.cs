using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Marks a slot on the furnishing screen while it is a place for the selected item: by a plate with a plus, or by a
/// ring round the item that would have to go. A tick says that the selected item stands there. Markers that are shown
/// together pop up one after another.
/// </summary>
public sealed class SlotMarker : UIObject
{
    const float FreeSize = 112;
    const float RingScale = 1.02f;              // of the room for the item
    const float TickSize = 48;
    const float PopSeconds = 0.25f, PopInterval = 0.04f, HideSeconds = 0.1f;

    static long popFrame;
    static int popCount;

    readonly NavigatableElement slot;
    readonly Image picture = new("kit/slot-free") { Anchor = Anchors.Fill, IsHitTarget = false, Active = false };

    // On top of the ring, where neither the item nor the ring of a neighbour is in its way.
    readonly Image tick = new("kit/check-on")
    {
        Anchor = Anchors.Top, Pivot = new(0.5f, 0.5f), Size = new(TickSize), IsHitTarget = false, Active = false,
    };

    /// <param name="slot">The focusable element of the slot, which gives its rectangle on the screen.</param>
    public SlotMarker(NavigatableElement slot) : base("SlotMarker")
    {
        this.slot = slot;
        BlocksPointer = false;
        Size = new(FreeSize);
        picture.Add(tick);
        Add(picture);
        Add(new Follower(this));
    }

    /// <summary>Whether an item stands in the slot.</summary>
    public bool IsTaken
    {
        get;
        set
        {
            field = value;
            picture.Picture = value ? "kit/slot-taken" : "kit/slot-free";
            if (!value) HoldsSelectedItem = false;
        }
    }

    /// <summary>Whether the item in the slot is the selected one.</summary>
    public bool HoldsSelectedItem { get => tick.Active; set => tick.Active = value; }

    /// <summary>Whether the slot shows the item in hand, which the plate of a free slot would cover.</summary>
    public bool IsPreviewing { set => picture.Alpha = value && !IsTaken ? 0 : 1; }

    public void Show()
    {
        if (popFrame != Clock.Frame) popCount = 0;
        popFrame = Clock.Frame;

        Tween.StopAll(picture);
        picture.Active = true;
        Tween.Run(
            picture, PopSeconds, progress => picture.LocalScale = new(progress), Easing.OutBack,
            delay: popCount * PopInterval);
        popCount++;
    }

    public void Hide()
    {
        if (!picture.Active) return;

        Tween.StopAll(picture);
        var start = picture.LocalScale;
        Tween.Run(
            picture, HideSeconds, progress => picture.LocalScale = start * (1 - progress),
            done: () => picture.Active = false);
    }

    /// <summary>Keeps the marker over its slot, also while the view glides to the other side.</summary>
    sealed class Follower(SlotMarker marker) : Component
    {
        protected override void OnEnabled() => Frame.OnCamerasMoved += Follow;
        protected override void OnDisabled() => Frame.OnCamerasMoved -= Follow;

        void Follow()
        {
            if (!marker.picture.Active) return;

            var canvasSize = marker.Canvas!.Rectangle.Size;
            var slot = marker.slot.GetViewportRect();
            var offset = (slot.Centre - new Vector2(0.5f)) * canvasSize;
            var itemSize = new Vector2(slot.Width, slot.Height) * canvasSize;
            float size = marker.IsTaken ? MathF.Max(FreeSize, MathF.Max(itemSize.X, itemSize.Y) * RingScale) : FreeSize;

            if (marker.Offset != offset) marker.Offset = offset;
            if (marker.Width != size) marker.Size = new(size);
        }
    }
}
