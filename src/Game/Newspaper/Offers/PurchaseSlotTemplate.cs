using Engine;
using Framework;

namespace Game;

/// <summary>An asset that lists the purchase slots of a shop.</summary>
public sealed class ShopTemplate : Asset
{
    public required Character shopCharacter;
    public required PurchaseSlotTemplate[] slots;
}

/// <summary>What content says about one purchase slot.</summary>
public sealed class PurchaseSlotTemplate
{
    /// <summary>The slot's name, by which its offer is saved. It must never change.</summary>
    [Unique] public required string name;

    /// <summary>Which offers fit into the slot.</summary>
    public TypeRequirement typeRequirement = TypeRequirement.Any;

    /// <summary>While this does not hold, the slot is hidden.</summary>
    public Conditional myDisplayCondition = new();

    /// <summary>An event to fire after each purchase.</summary>
    public ScriptableEvent? onPurchase;

    /// <summary>An event to fire after each press that bought nothing.</summary>
    public ScriptableEvent? onPurchaseFailed;

    /// <summary>Whether the tooltip opens by itself for players with a gamepad.</summary>
    public bool showTooltipIfEnabled;
}
