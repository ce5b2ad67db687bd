using System.Numerics;

namespace Framework;

/// <summary>
/// Maths helpers that .NET lacks: non-negative modulo, wrapping, ping-pong, median and a portable lerp.
/// </summary>
public static class Mathg
{
    /// <summary>Returns the non-negative remainder of a division, also for a negative dividend.</summary>
    public static int Modulo(int value, int divisor) => (value % divisor + divisor) % divisor;

    /// <summary>Returns the index to which one step leads in a list.</summary>
    /// <param name="direction">1 for the next entry, -1 for the previous one.</param>
    /// <param name="loop">Whether the last entry is followed by the first.</param>
    public static int StepIndex(int index, int direction, int count, bool loop)
    {
        int next = index + direction;
        int last = Math.Max(count - 1, 0);
        if (next < 0) return loop ? last : 0;
        if (next > last) return loop ? 0 : last;
        return next;
    }

    /// <summary>
    /// Wraps a value into a range, so that it leaves at one end and enters at the other. Both ends are kept.
    /// </summary>
    public static T LoopedClamp<T>(T value, T min, T max) where T : INumber<T>
    {
        if (value < min) return max - (min - value) % (max - min);
        if (value > max) return min + (value - max) % (max - min);
        return value;
    }

    /// <summary>Wraps each component of a vector into its range.</summary>
    public static Vector3 LoopedClamp(Vector3 value, Vector3 min, Vector3 max) => new(
        LoopedClamp(value.X, min.X, max.X), LoopedClamp(value.Y, min.Y, max.Y), LoopedClamp(value.Z, min.Z, max.Z));

    public static float LoopedClamp01(float value) => LoopedClamp(value, 0, 1);

    /// <summary>Folds a value into a range by reflecting it at both ends (ping-pong).</summary>
    public static float PingPongClamp(float value, float min, float max)
    {
        if (value >= min && value <= max) return value;
        return max - MathF.Abs(LoopedClamp(value, min, 2 * max - min) - max);
    }

    /// <summary>Folds each component of a vector into its range.</summary>
    public static Vector3 PingPongClamp(Vector3 value, Vector3 min, Vector3 max) => new(
        PingPongClamp(value.X, min.X, max.X),
        PingPongClamp(value.Y, min.Y, max.Y),
        PingPongClamp(value.Z, min.Z, max.Z));

    public static float PingPongClamp01(float value) => PingPongClamp(value, 0, 1);

    /// <summary>Returns the median of a collection; for an even count, the higher of the two middle values.</summary>
    public static T Median<T>(IReadOnlyCollection<T> values) => values.Order().ElementAt(values.Count / 2);

    /// <summary>
    /// Interpolates linearly with a bit-identical result on every machine. <c>float.Lerp</c> does not, because it uses
    /// fused multiply-add where the processor has it.
    /// </summary>
    public static float Lerp(float from, float to, double fraction) => (float)(fraction * (to - from) + from);
}
