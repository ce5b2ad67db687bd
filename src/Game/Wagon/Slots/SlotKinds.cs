using Engine;
using Framework;

namespace Game;

/// <summary>The asset that lists the kinds of slots in the shop.</summary>
public sealed class SlotKinds : Asset
{
    public const string Name = "slotKinds";

    /// <summary>The kinds, by the attribute that an item needs for them.</summary>
    public Dictionary<BoostableAttribute, SlotKind> kinds = [];
}
