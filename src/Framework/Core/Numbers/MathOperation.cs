using System.Numerics;

namespace Framework;

/// <summary>The arithmetic operations with which content can combine numbers or colours.</summary>
public enum MathOperation { Add, Subtract, Multiply }

/// <summary>Applies the arithmetic operation that content chose by name to two operands.</summary>
public static class MathOperationUtility
{
    public static T Operate<T>(this MathOperation operation, T a, T b)
        where T : IAdditionOperators<T, T, T>, ISubtractionOperators<T, T, T>, IMultiplyOperators<T, T, T>
    {
        return operation switch
        {
            MathOperation.Add => a + b,
            MathOperation.Subtract => a - b,
            MathOperation.Multiply => a * b,
            _ => a,
        };
    }
}
