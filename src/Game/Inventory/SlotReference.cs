using Engine;

namespace Game;

/// <summary>
/// An asset that identifies a customizable part of the shop, which takes a decoration or a coat of paint. It is also
/// the key of that part's shared colour.
/// </summary>
public sealed class SlotReference : Asset;
