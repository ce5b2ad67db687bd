namespace Game;

/// <summary>A place on the furnishing screen where the player can drop an item, such as a slot of the shop.</summary>
public interface IDragTarget
{
    /// <summary>Takes the item that is being dragged.</summary>
    void Drop(EquipableItem item);

    /// <summary>Takes the item away that stands here.</summary>
    void Remove();
}
