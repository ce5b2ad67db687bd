/*
 * Rolls dice with Rng; the many-sided ones all come down to RollDX, which RollMultipleDX sums up
 * and limits.
 */
using Engine;

namespace Game;

public static class Dice
{
    public static bool RollD2() => Rng.Int(0, 2) == 1;
    public static bool RollD2Weighted(float successChance) => Rng.Float() <= successChance;
    public static int RollD4() => RollDX(4);
    public static int RollD6() => RollDX(6);
    public static int RollD20() => RollDX(20);

    /// <summary>From 1 to the number of sides.</summary>
    public static int RollDX(int sides) => Rng.Int(1, sides + 1);
    public static int RollDX(int sides, int addition, int min, int max) => RollMultipleDX(sides, 1, addition, min, max);

    public static int RollMultipleDX(int sides, int times, int addition, int min, int max)
    {
        // Counts once, however many dice are rolled.
        int total = addition;
        for (int i = 0; i < times; i++) total += RollDX(sides);
        // The minimum is applied last and wins over a lower maximum: 5 + 6 + 3 = 14 becomes 12
        // with max 12.
        return Math.Max(min, Math.Min(total, max));
    }
}
