namespace Engine;

/// <summary>Extension methods for comparing floating-point numbers.</summary>
public static class FloatExtensions
{
    /// <summary>Returns whether two floats are approximately equal, within a relative tolerance of 1e-6.</summary>
    public static bool IsNearly(this float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
