namespace Engine;

/// <summary>
/// A line through keys. Before the first key and after the last one it holds their values. A key is written
/// <c>[time, value]</c>, joined to its neighbours by straight lines, or <c>[time, value, in, out]</c> with the slopes on both sides.
/// </summary>
public sealed class Curve
{
    readonly record struct Key(float Time, float Value, float In, float Out);

    readonly Key[] keys;

    public Curve(params float[][] keys)
    {
        this.keys = new Key[keys.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            if (keys[i].Length is not (2 or 4)) throw new ArgumentException($"key {i} of a curve has 2 or 4 numbers");
            if (i > 0 && keys[i][0] <= keys[i - 1][0]) throw new ArgumentException($"key {i} of a curve comes before its neighbour");
            this.keys[i] = keys[i] is [var time, var value, var slopeIn, var slopeOut] ? new(time, value, slopeIn, slopeOut)
                : new(keys[i][0], keys[i][1], SlopeAfter(i - 1), SlopeAfter(i));
        }

        float SlopeAfter(int i) =>
            i < 0 || i + 1 >= keys.Length ? 0 : (keys[i + 1][1] - keys[i][1]) / (keys[i + 1][0] - keys[i][0]);
    }

    public static implicit operator Curve(float[][] keys) => new(keys);

    /// <summary>From (0, 0) to (1, 1), slow at both ends.</summary>
    public static Curve Smooth { get; } = new([0, 0, 0, 0], [1, 1, 0, 0]);

    public float Evaluate(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        int next = 1;
        while (keys[next].Time < time) next++;
        return Between(keys[next - 1], keys[next], time);
    }

    /// <summary>The cubic that meets both values and both slopes (Hermite).</summary>
    static float Between(in Key from, in Key to, float time)
    {
        float length = to.Time - from.Time, s = (time - from.Time) / length, rest = 1 - s;
        return rest * rest * ((1 + 2 * s) * from.Value + s * length * from.Out)
             + s * s * ((1 + 2 * rest) * to.Value - rest * length * to.In);
    }
}
