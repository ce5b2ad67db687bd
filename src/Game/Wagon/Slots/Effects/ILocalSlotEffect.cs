using Engine;

namespace Game;

/// <summary>
/// Something that an item does to its model, or to the shop's colours, because of the slot in which it is shown.
/// Content lists such effects with the item's <see cref="ItemTemplate"/>.
/// </summary>
public interface ILocalSlotEffect
{
    /// <summary>
    /// Called when a slot has begun to show the item, whether it stands there or is only tried there.
    /// </summary>
    /// <param name="model">The model that was made for this slot.</param>
    void PlacedOrPreviewedAt(SceneObject model, SlotReference slot);

    /// <summary>Called when a slot ceases to show the item, before its model goes.</summary>
    void RemovedOrStoppedPreviewFrom(SlotReference slot) { }
}
