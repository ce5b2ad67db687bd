using System.Numerics;

namespace Engine;

/// <summary>The shape and motion of a weather particle. precipitation.glsl repeats the numeric values.</summary>
public enum PrecipitationKind { Drop, Flake, Leaf, Mist }

/// <summary>
/// A box of rain, snow, leaves or mist that stands on its object's position. The particles are computed in the vertex
/// shader and cost no CPU time. They take their colours from _PrecipitationTints and, except mist, stop at roofs.
/// </summary>
public sealed class PrecipitationVolume : Component
{
    internal static readonly List<PrecipitationVolume> All = [];

    public PrecipitationKind Kind;
    public Vector3 Size = Vector3.One;

    /// <summary>
    /// The number of weather particles in the volume. Fractions count on average: at 0.5, every second volume has one.
    /// </summary>
    public float Count;

    /// <summary>How many times per second the weather particles fall through the whole volume.</summary>
    public float CyclesPerSecond = 1;

    /// <summary>How many times the weather particles have fallen through the volume so far.</summary>
    public double Cycles;

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
    protected internal override void OnUpdate() => Cycles += CyclesPerSecond * Clock.Delta;
}
