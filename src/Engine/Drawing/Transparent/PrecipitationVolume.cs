using System.Numerics;

namespace Engine;

/// <summary>The shape and motion of a weather particle. precipitation.glsl repeats the numeric values.</summary>
public enum PrecipitationKind { Drop, Flake, Leaf, Mist }

/// <summary>
/// A box of rain, snow, leaves or mist that stands on its object's position. The particles are computed in the vertex
/// shader and cost no CPU time. They take their colours from _PrecipitationTints and, except mist, stop at roofs.
/// </summary>
public sealed class PrecipitationVolume : Component, IContentComponent
{
    internal static readonly List<PrecipitationVolume> All = [];

    public PrecipitationKind Particle;
    public Vector3 Size = Vector3.One;

    /// <summary>
    /// The number of particles in this box of rain, snow, leaves or mist. Fractions count on average: at 0.5, every
    /// second box has one.
    /// </summary>
    public float Count;

    /// <summary>
    /// The fall speed of weather particles such as rain: how many times per second they pass through their whole box.
    /// </summary>
    public float CyclesPerSecond = 1;

    /// <summary>
    /// The animation phase of weather particles such as rain: how often they have fallen through their box so far.
    /// </summary>
    public double Cycles { get; private set; }

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
    protected internal override void OnUpdate() => Cycles += CyclesPerSecond * Clock.Delta;
}
