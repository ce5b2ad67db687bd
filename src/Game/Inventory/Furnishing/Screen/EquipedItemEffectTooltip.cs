using Engine;

namespace Game;

/// <summary>The panel that describes what an item does, for as long as the player inspects it.</summary>
public sealed class EquipedItemEffectTooltip : Component
{
    /// <summary>Raised with an item when the player begins to inspect it.</summary>
    public static event Action<EquipableItem?>? onInspect;

    /// <summary>Raised with an item when the player has put it down or taken it away.</summary>
    public static event Action<EquipableItem?>? onStopInpsect;

    public static void Inspect(EquipableItem? item) => onInspect?.Invoke(item);
    public static void StopInspecting(EquipableItem? item) => onStopInpsect?.Invoke(item);
}
