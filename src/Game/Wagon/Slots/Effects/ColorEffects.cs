using Engine;

namespace Game;

/// <summary>Paints the slot in which the item is shown, such as the roof, until the item leaves it.</summary>
public sealed class ColorSetter : ILocalSlotEffect
{
    public required Colour _color;

    public void PlacedOrPreviewedAt(SceneObject model, SlotReference slot) => ColorManager.SetColor(slot, _color);
    public void RemovedOrStoppedPreviewFrom(SlotReference slot) => ColorManager.RemoveColor(slot, _color);
}

/// <summary>Takes the paint off the slot in which the item is shown, which brings back the slot's own colour.</summary>
public sealed class ColorEraser : ILocalSlotEffect
{
    public void PlacedOrPreviewedAt(SceneObject model, SlotReference slot) =>
        ColorManager.RemoveColor(slot, ColorManager.GetColor(slot));
}
