using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Animates an item's model at the moments of its life in a slot. There is one kind for each way in which items stand.
/// Content chooses it by the item's attributes, with <see cref="SlotKind"/>.
/// </summary>
public interface IEquippableItemActivationEffect
{
    /// <summary>Plays when the shop opens and brings its items into view.</summary>
    void Location(SceneObject model);

    /// <summary>Plays when the dragged item is tried in a slot.</summary>
    void Preview(SceneObject model);

    /// <summary>Plays when the item was placed.</summary>
    /// <param name="position">Where the item stands, in world space.</param>
    void Placement(SceneObject model, Vector3 position);

    /// <summary>Ends all animations and removes the model.</summary>
    void Destroy(SceneObject model)
    {
        Tween.FinishAll(model);
        model.Destroy();
    }

    void Hover(SceneObject model);
    void UnHover(SceneObject model);

    /// <summary>Plays when the item is picked up from its slot.</summary>
    void Pickup(SceneObject model);
}
