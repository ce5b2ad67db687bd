using Engine;

namespace Game;

/// <summary>What a run has earned and owns.</summary>
[Kind("Gameplay.InventorySystem.Inventory")]
public sealed class Inventory : SaveableSingleton<Inventory>
{
    public aint money = 42069;
}
