namespace Engine;

public static class FloatExtensions
{
    /// <summary>Equal but for the rounding of single precision.</summary>
    public static bool IsNearly(this float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
