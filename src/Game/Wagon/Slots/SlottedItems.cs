using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows the items that stand in the slots of a model, such as the things in the wagon. A slot is where the model's
/// recipe has a marker with the slot's name. Add the object to the one that shows the model.
/// </summary>
public sealed class SlottedItems : SceneObject
{
    /// <param name="mood">The season and weather for which the items' models are built.</param>
    /// <param name="prepareSlot">Called for each slot before it enters the world, also for those on items.</param>
    public SlottedItems(string model, Mood mood, Action<SlotDisplay>? prepareSlot = null) : base("items")
    {
        foreach (string name in ModelLibrary.Recipes.GetMarkerNames(model))
        {
            if (!CMSManager.TryGetFirstByPath<SlotReference>(name, out var slot)) continue;

            // The item is added beside the display, in a space of its own in which it is not turned.
            var marker = ModelLibrary.Recipes.GetMarker(model, name);
            var display = new SlotDisplay(slot, mood, prepareSlot);
            Add(new SceneObject(slot.name)
            {
                LocalPosition = marker.Position,
                LocalRotation = marker.Rotation,
                Children = [new("display") { Components = [display] }],
            });
            prepareSlot?.Invoke(display);
        }
    }
}
