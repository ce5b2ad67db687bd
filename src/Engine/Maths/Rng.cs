namespace Engine;

/// <summary>Chance for everything that need not be repeatable. What must be uses <see cref="Hash"/>.</summary>
public static class Rng
{
    const int Grains = 1 << 24;             // as fine as a float gets between 0 and 1

    /// <summary>Only tests and simulations put a seeded source here.</summary>
    public static Random Source { get; set; } = Random.Shared;

    /// <summary>From the first number up to the last but one: <c>Int(0, list.Count)</c> is a place in the list.</summary>
    public static int Int(int from, int before) => Source.Next(from, before);

    /// <summary>Both ends can come up.</summary>
    public static float Float(float from = 0, float to = 1) => float.Lerp(from, to, (float)Source.Next(Grains + 1) / Grains);

    /// <summary>
    /// Any whole number, but the same one for the same seed on every machine. Seeds that are neighbours, like today and
    /// tomorrow, have nothing in common here; with <c>new Random(seed)</c> they would take turns at high and low numbers.
    /// </summary>
    public static int Hash(int seed)
    {
        uint bits = (uint)seed;                 // each step spreads every bit over half of the others
        bits = (bits ^ bits >> 16) * 0x7FEB352D;
        bits = (bits ^ bits >> 15) * 0x846CA68B;
        return (int)(bits ^ bits >> 16);
    }
}
