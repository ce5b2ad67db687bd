using Engine;

namespace Game;

/// <summary>
/// The component of one door of the <see cref="BookShop"/> above it. The door can be used once each time the shop hands
/// it to the player.
/// </summary>
/// <param name="openCollider">The object that is active while the door waits to be opened.</param>
/// <param name="closeCollider">The object that is active while the door waits to be closed.</param>
public sealed class BookShopDoor(SceneObject openCollider, SceneObject closeCollider) : Component
{
    /// <summary>Called when the door is used to open the shop, or to close it.</summary>
    public Action? Opening, Closing;

    /// <summary>Called after either use, before the shop counts the door.</summary>
    public Action? OnInteractedWith;

    BookShop Shop => Object.GetInParents<BookShop>()!;

    SceneObject CurrentCollider => Shop.Open ? closeCollider : openCollider;

    /// <summary>Makes the door wait to be opened if the shop is closed, and to be closed if it is open.</summary>
    public void Enable() => CurrentCollider.Active = true;

    /// <summary>Opens or closes the door. Does nothing unless the door is waiting for it.</summary>
    public void Use()
    {
        if (!CurrentCollider.Active) return;

        (Shop.Open ? Closing : Opening)?.Invoke();
        InteractedWith();
    }

    /// <summary>Counts the door as used, without opening or closing it.</summary>
    public void InteractedWith()
    {
        CurrentCollider.Active = false;
        OnInteractedWith?.Invoke();
        Shop.DoorUsed();
    }
}
