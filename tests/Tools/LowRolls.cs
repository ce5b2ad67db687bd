namespace Game.Tests;

/// <summary>A source of random numbers that rolls so low that whatever is left to chance happens.</summary>
public sealed class LowRolls : Random
{
    /// <summary>Returns 0. The base class would not ask for a sample here.</summary>
    public override int Next() => 0;

    protected override double Sample() => 0;
}
