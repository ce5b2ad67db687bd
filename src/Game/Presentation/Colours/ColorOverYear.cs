using Engine;

namespace Game;

/// <summary>Ties a colour slot to a gradient over the year, from 0 at the year's start to 1 at its end.</summary>
public sealed class ColorOverYear
{
    public required SlotReference colorSlotReference;
    public required Gradient _gradient;
}
