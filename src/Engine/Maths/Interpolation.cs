namespace Engine;

/// <summary>Interpolation functions that the standard library lacks.</summary>
public static class Interpolation
{
    /// <summary>Returns the smoothstep of a number from 0 to 1: an S-curve that is flat at both ends.</summary>
    public static float SmoothStep(float t) => t * t * (3 - 2 * t);

    /// <summary>Returns 0 below one edge, 1 above the other and an S-curve between, like GLSL's smoothstep.</summary>
    public static float SmoothStep(float from, float to, float x) =>
        SmoothStep(Math.Clamp((x - from) / (to - from), 0, 1));
}
