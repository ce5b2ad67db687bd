namespace Game.Tests;

/// <summary>A source of random numbers that rolls so low that whatever is left to chance happens.</summary>
public sealed class LowRolls : Random
{
    protected override double Sample() => 0;
}
