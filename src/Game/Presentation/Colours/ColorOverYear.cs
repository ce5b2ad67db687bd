using Engine;

namespace Game;

/// <summary>
/// Makes a shared, named colour change with the seasons, along a gradient from 0 at the year's start to 1 at its end.
/// </summary>
public sealed class ColorOverYear
{
    public required SlotReference colorSlotReference;
    public required Gradient _gradient;
}
