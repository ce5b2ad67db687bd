using Engine;

namespace Game;

/// <summary>A place in the shop for a thing, or for a coat of paint. It is also the name of the colour there.</summary>
public sealed class SlotReference : Asset;
