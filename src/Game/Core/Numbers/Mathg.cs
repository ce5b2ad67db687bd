using System.Numerics;

namespace Game;

/// <summary>Arithmetic that the class library lacks.</summary>
public static class Mathg
{
    /// <summary>The remainder from 0 up to the divisor, for negative numbers too.</summary>
    public static int Modulo(int value, int divisor) => (value % divisor + divisor) % divisor;

    /// <summary>Leaves at one end of the range, comes in again at the other. Both ends belong to it.</summary>
    public static float LoopedClamp(float value, float min, float max)
    {
        if (value < min) return max - (min - value) % (max - min);
        if (value > max) return min + (value - max) % (max - min);
        return value;
    }

    public static float LoopedClamp01(float value) => LoopedClamp(value, 0, 1);

    /// <summary>Turns round at either end of the range.</summary>
    public static float PingPongClamp(float value, float min, float max) =>
        value >= min && value <= max ? value : max - MathF.Abs(LoopedClamp(value, min, 2 * max - min) - max);

    public static float PingPongClamp01(float value) => PingPongClamp(value, 0, 1);

    /// <summary>Of two in the middle, the higher one.</summary>
    public static T Median<T>(IReadOnlyCollection<T> values) => values.Order().ElementAt(values.Count / 2);

    /// <summary>The same to the last bit on every machine, which <c>float.Lerp</c> is not: it rounds as the processor likes.</summary>
    public static float Lerp(float from, float to, double share) => (float)(share * (to - from) + from);
}

public enum MathOperation { Add, Subtract, Multiply }

public static class MathOperationUtility
{
    public static T Operate<T>(this MathOperation operation, T a, T b)
        where T : IAdditionOperators<T, T, T>, ISubtractionOperators<T, T, T>, IMultiplyOperators<T, T, T> => operation switch
        {
            MathOperation.Add => a + b,
            MathOperation.Subtract => a - b,
            MathOperation.Multiply => a * b,
            _ => a,
        };
}
