namespace Engine;

/// <summary>
/// An animation curve: a cubic Hermite spline through keyframes, clamped at both ends. A key is written
/// <c>[time, value]</c> for straight lines to its neighbours, or <c>[time, value, inTangent, outTangent]</c>.
/// </summary>
public sealed class Curve
{
    readonly Keyframe[] keys;

    /// <exception cref="ArgumentException">A key has neither 2 nor 4 numbers, or the times do not increase.</exception>
    public Curve(params float[][] keys)
    {
        this.keys = new Keyframe[keys.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            float[] key = keys[i];
            if (key.Length is not (2 or 4)) throw new ArgumentException($"key {i} of a curve must have 2 or 4 numbers");
            if (i > 0 && key[0] <= keys[i - 1][0])
                throw new ArgumentException($"key {i} of a curve must be later than the key before it");

            this.keys[i] = key is [var time, var value, var inTangent, var outTangent]
                ? new(time, value, inTangent, outTangent)
                : new(key[0], key[1], SlopeAfter(i - 1), SlopeAfter(i));
        }

        float SlopeAfter(int i) =>
            i < 0 || i + 1 >= keys.Length ? 0 : (keys[i + 1][1] - keys[i][1]) / (keys[i + 1][0] - keys[i][0]);
    }

    /// <summary>A smoothstep curve from (0, 0) to (1, 1) that eases in and out.</summary>
    public static Curve Smooth { get; } = new([0, 0, 0, 0], [1, 1, 0, 0]);

    public int KeyCount => keys.Length;

    /// <summary>The time of the curve's last key, or 0 if it has no keys.</summary>
    public float EndTime => keys.Length > 0 ? keys[^1].Time : 0;

    public static implicit operator Curve(float[][] keys) =>
        keys.Length > 0 ? new(keys) : throw new ArgumentException("a curve needs a key");

    /// <summary>Returns the curve's value at a time, or 0 if the curve has no keys.</summary>
    public float Evaluate(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;

        int next = 1;
        while (keys[next].Time < time) next++;
        return InterpolateHermite(keys[next - 1], keys[next], time);
    }

    static float InterpolateHermite(in Keyframe from, in Keyframe to, float time)
    {
        float duration = to.Time - from.Time;
        float t = (time - from.Time) / duration;
        float rest = 1 - t;
        return rest * rest * ((1 + 2 * t) * from.Value + t * duration * from.OutTangent)
             + t * t * ((1 + 2 * rest) * to.Value - rest * duration * to.InTangent);
    }

    /// <summary>A point of an animation curve, with the slopes at which the curve arrives and leaves.</summary>
    readonly record struct Keyframe(float Time, float Value, float InTangent, float OutTangent);
}
