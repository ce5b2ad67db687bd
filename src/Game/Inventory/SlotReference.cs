using Engine;

namespace Game;

/// <summary>
/// An asset that identifies a slot of the shop for a decoration or a paint, and the colour of that slot.
/// </summary>
public sealed class SlotReference : Asset;
