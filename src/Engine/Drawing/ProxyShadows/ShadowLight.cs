using System.Numerics;

namespace Engine;

/// <summary>
/// A light that casts the soft shadows of proxy shapes: a lamp of its object or, without one, the sun. The sun stands
/// where the lighting mood has it.
/// </summary>
public sealed class ShadowLight(Lamp? lamp = null) : Component
{
    internal static readonly List<ShadowLight> All = [];

    /// <summary>How far a lamp reaches, in metres.</summary>
    internal float Range => (lamp?.Range ?? 0) * Object.MaxWorldScale;

    /// <summary>The present intensity from 0 to 1. A lamp follows the night.</summary>
    internal float Intensity => lamp?.IntensityAt(ShaderValues.Global.GetFloat("_NightFactor")) ?? 1;

    internal ProxyShadowLight GetLight(float angle, ProxyShadowAlgorithm algorithm) => new(
        lamp is { } local ? Vector3.Transform(local.Position, Object.LocalToWorld) : null,
        GetSunForward(),
        Ratio: 180 / Math.Clamp(angle, ProxyShadowLight.MinAngle, ProxyShadowLight.MaxAngle),
        algorithm);

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);

    static Vector3 GetSunForward()
    {
        var toSun = ShaderValues.Global.GetVector("_SunDirection").AsVector3();
        return toSun == Vector3.Zero ? -Vector3.UnitY : -Vector3.Normalize(toSun);
    }
}
