using Engine;
using Framework;

namespace Game;

/// <summary>An asset that says which of the shop's items stand in the row of bookcases, and how far apart.</summary>
public sealed class BookcaseLayout : Asset
{
    /// <inheritdoc cref="ShelfPlacementManager.slotReferences"/>
    public required SlotReference[] slotReferences;

    /// <inheritdoc cref="ShelfPlacementManager.shelfAttribute"/>
    public BoostableAttribute? shelfAttribute;

    /// <inheritdoc cref="ShelfPlacementManager.spacing"/>
    public float spacing = 0.2f;
}
