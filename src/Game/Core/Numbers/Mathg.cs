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
