using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>
/// An asset that is one shelf of a bookcase. It stands in the shop (is equipped) while a gameplay effect adds it. Saves
/// know its books by its name.
/// </summary>
public sealed class ShelfPartReference : Asset
{
    /// <summary>The number of book positions.</summary>
    [Range(0, 1000)] public int capacity;

    /// <summary>The level of the shelf in its bookcase, counted from the lowest.</summary>
    [Range(ShelfManager.MIN_HEIGHT, ShelfManager.MAX_HEIGHT)] public int height;

    /// <summary>The books on this shelf, or null while it does not stand in the shop.</summary>
    public ShelfData? ShelfData => Inventory.Instance.shelfManager.GetShelf(this);

    /// <summary>Whether the shelf stands in the shop.</summary>
    public bool IsInInventory => ShelfData is not null;

    /// <summary>Creates the record of an empty shelf of this size.</summary>
    public ShelfData CreateData() => new()
    {
        shelfID = name,
        height = height,
        capacity = capacity,
        distribution = GenreUtility.GetEmptyArrayOfSize(capacity),
        bookIDs = new int[capacity],
    };

    /// <summary>Puts the shelf into the shop, unless it is there already.</summary>
    public void AddToInventory() => Inventory.Instance.shelfManager.AddShelf(this);

    /// <summary>Takes the shelf out of the shop, if it is there, and returns its books to storage.</summary>
    public void Remove() => Inventory.Instance.shelfManager.RemoveShelf(this);
}
