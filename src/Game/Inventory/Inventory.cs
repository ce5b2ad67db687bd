using Engine;

namespace Game;

/// <summary>The persistent object that holds the player's money.</summary>
[Kind("Gameplay.InventorySystem.Inventory")]
public sealed class Inventory : SaveableSingleton<Inventory>
{
    public aint money = 42069;
}
