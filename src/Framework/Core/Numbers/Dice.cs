using Engine;

namespace Framework;

/// <summary>Coin flips and dice rolls with the shared, unseeded random generator.</summary>
public static class Dice
{
    /// <summary>Flips a fair coin.</summary>
    public static bool RollD2() => Rng.Int(0, 2) == 1;

    /// <summary>Returns true with a given probability from 0 to 1.</summary>
    public static bool RollD2Weighted(float successChance) => Rng.Float() <= successChance;

    public static int RollD4() => RollDX(4);
    public static int RollD6() => RollDX(6);
    public static int RollD20() => RollDX(20);

    /// <summary>Rolls one die and returns a number from 1 to its number of sides.</summary>
    public static int RollDX(int sides) => Rng.Int(1, sides + 1);

    /// <summary>Rolls one die, adds a bonus and clamps the result to a range.</summary>
    public static int RollDX(int sides, int addition, int min, int max) =>
        RollMultipleDX(sides, 1, additionPerRoll: 0, addition, min, max);

    /// <summary>
    /// Rolls several dice, adds a bonus to each roll and another to their sum, and clamps the result to a range.
    /// </summary>
    public static int RollMultipleDX(
        int sides, int times, int additionPerRoll, int additionToTotal, int min, int max)
    {
        int total = additionToTotal;
        for (int i = 0; i < times; i++) total += RollDX(sides) + additionPerRoll;
        return Math.Max(min, Math.Min(total, max));
    }
}
