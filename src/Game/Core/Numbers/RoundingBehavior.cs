namespace Game;

/// <summary>How content wants a value to become a whole number.</summary>
public abstract class RoundingBehavior
{
    public abstract int Round(float value);
}

/// <summary>Halves go to the even neighbour.</summary>
public sealed class RoundToInt : RoundingBehavior
{
    public override int Round(float value) => (int)MathF.Round(value);
}

public sealed class FloorToInt : RoundingBehavior
{
    public override int Round(float value) => (int)MathF.Floor(value);
}

public sealed class CeilToInt : RoundingBehavior
{
    public override int Round(float value) => (int)MathF.Ceiling(value);
}

/// <summary>To fives, tens or hundreds, as prices like to be.</summary>
public sealed class RoundToNearestIncrementOf : RoundingBehavior
{
    public int increment = 1;
    public RoundingBehavior roundingBehaviour = new RoundToInt();

    public override int Round(float value) =>
        increment <= 0 ? roundingBehaviour.Round(value) : roundingBehaviour.Round(value / increment) * increment;
}
