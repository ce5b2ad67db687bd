using Engine;

namespace Game;

/// <summary>Has the stocking camera keep a shelf in view while the shelf is enabled.</summary>
sealed class ShelfTarget(Shelf shelf) : Component
{
    protected override void OnEnabled() => ShelfTargetGroupManager.AddShelf(shelf);
    protected override void OnDisabled() => ShelfTargetGroupManager.RemoveShelf(shelf);
}
