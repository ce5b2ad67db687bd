namespace Framework;

/// <summary>Base class of the rounding modes with which content turns a float into an integer.</summary>
public abstract class RoundingBehavior
{
    public abstract int Round(float value);
}

/// <summary>A rounding mode that goes to the nearest integer, and from a half to the even one.</summary>
public sealed class RoundToInt : RoundingBehavior
{
    public override int Round(float value) => (int)MathF.Round(value);
}

/// <summary>A rounding mode that always goes down, towards negative infinity.</summary>
public sealed class FloorToInt : RoundingBehavior
{
    public override int Round(float value) => (int)MathF.Floor(value);
}

/// <summary>A rounding mode that always goes up, towards positive infinity.</summary>
public sealed class CeilToInt : RoundingBehavior
{
    public override int Round(float value) => (int)MathF.Ceiling(value);
}

/// <summary>A rounding mode that goes to a multiple of an increment, such as prices in steps of five.</summary>
public sealed class RoundToNearestIncrementOf : RoundingBehavior
{
    public int increment = 1;
    public RoundingBehavior roundingBehaviour = new RoundToInt();

    public override int Round(float value) =>
        increment <= 0 ? roundingBehaviour.Round(value) : roundingBehaviour.Round(value / increment) * increment;
}
