using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>What the slots for one kind of item have in common, such as those for things that hang on a wall.</summary>
public sealed class SlotKind
{
    /// <summary>Whether the slots are seen in the wagon, and not from the outside.</summary>
    public bool isIndoor = true;

    /// <summary>The room for an item, in metres.</summary>
    public Vector3 size = Vector3.One;

    /// <summary>The middle of that room, from the slot's own position. The axes are those of model recipes.</summary>
    public Vector3 centre;

    /// <summary>How such items move when they are shown, placed or pointed at, or null if they stand still.</summary>
    public IEquippableItemActivationEffect? activationEffect;

    /// <summary>Returns the kind of the first of some attributes that names one, or null.</summary>
    public static SlotKind? Of(BoostableAttribute[] attributes)
    {
        var kinds = CMSManager.Get<SlotKinds>(SlotKinds.Name).kinds;
        foreach (var attribute in attributes)
        {
            if (kinds.TryGetValue(attribute, out var kind)) return kind;
        }
        return null;
    }

    /// <summary>Creates the box by which the pointer finds such a slot.</summary>
    public BoxCollider CreateCollider() =>
        new() { Size = size, Centre = Vector3.Transform(centre, ModelBuilder.RecipeToWorld) };
}
