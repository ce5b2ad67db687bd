using System.Numerics;

namespace Engine;

/// <summary>A point light with a glowing halo that is part of a procedural 3D model.</summary>
/// <param name="Range">How far the light reaches, in metres; 0 for a lamp that only has a halo.</param>
/// <param name="Paint">Index of the paint that gives the light its colour.</param>
/// <param name="Facing">Direction of the hemisphere that the lamp lights, or zero for all directions.</param>
/// <param name="HaloSize">Size of the glow around the lamp, in metres.</param>
/// <param name="DayIntensity">Intensity of the lamp by daylight, from 0 to 1.</param>
/// <param name="GlowPartId">
/// Part id, from 0 to 1, of the glowing surface that belongs to the lamp. The id staggers the moments at which lamps
/// are switched on in the evening.
/// </param>
/// <param name="CastsShadows">Whether people and other round shapes cast soft shadows in the lamp's light.</param>
/// <param name="Cookies">The game's name for the shapes of light that the lamp throws onto the view, if any.</param>
public readonly record struct Lamp(
    Vector3 Position,
    float Range,
    int Paint,
    Vector3 Facing,
    float HaloSize,
    float DayIntensity,
    float GlowPartId = 0,
    bool CastsShadows = false,
    string? Cookies = null)
{
    /// <summary>Returns the lamp's intensity, from 0 to 1, for a night factor from 0 (day) to 1 (night).</summary>
    public float IntensityAt(float nightFactor)
    {
        // The shader uses the same smoothstep for glowing surfaces, so that a lamp and its glass light up together.
        float threshold = GlowPartId * 0.6f;
        float emission = Interpolation.SmoothStep(threshold, threshold + 0.3f, nightFactor);
        return MathF.Max(DayIntensity, nightFactor * emission);
    }
}
