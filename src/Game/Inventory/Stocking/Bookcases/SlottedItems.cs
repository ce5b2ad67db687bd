using Engine;

namespace Game;

/// <summary>
/// Shows the items that stand in the slots of a model, such as the bookcases in the wagon with their books. A slot is
/// where the model's recipe has a marker with the slot's name. Add the object to the one that shows the model.
/// </summary>
public sealed class SlottedItems : SceneObject
{
    /// <param name="mood">The season and weather for which the items' models are built.</param>
    public SlottedItems(string model, Mood mood) : base("items")
    {
        Add(new Bookshelf());
        foreach (string name in ModelLibrary.Recipes.GetMarkerNames(model))
        {
            if (!CMSManager.TryGetFirstByPath<SlotReference>(name, out var slot)) continue;

            var marker = ModelLibrary.Recipes.GetMarker(model, name);
            Add(new SceneObject(slot.name)
            {
                LocalPosition = marker.Position,
                LocalRotation = marker.Rotation,
                Components = [new ItemSpawner(slot, mood)],
            });
        }
    }

    /// <summary>Keeps the scene object of the item in one slot as the child of its own object.</summary>
    sealed class ItemSpawner(SlotReference slot, Mood mood) : Component
    {
        SceneObject? shownItem;

        protected override void OnCreated()
        {
            Slots.onSlotChanged += OnSlotChanged;
            Respawn();
        }

        protected override void OnDestroyed() => Slots.onSlotChanged -= OnSlotChanged;

        void OnSlotChanged(SlotReference changed)
        {
            if (changed == slot) Respawn();
        }

        void Respawn()
        {
            shownItem?.Destroy();
            shownItem = slot.GetItem()?.template?.Instantiate(mood);
            if (shownItem is not null) Object.Add(shownItem);
        }
    }
}
