using System.Numerics;

namespace Engine;

/// <summary>The shader of what falls knows these numbers.</summary>
public enum PrecipitationKind { Drop, Flake, Leaf, Mist }

/// <summary>
/// A box of air that stands on its object, with weather in it. Unlike <see cref="ParticleEmitter"/> it costs nothing for each piece: the
/// graphics card works out where they are, for all boxes at once. They have the colours _FallTints, and end at roofs.
/// </summary>
public sealed class PrecipitationVolume : Component
{
    internal static readonly List<PrecipitationVolume> All = [];

    public PrecipitationKind Kind;
    public Vector3 Size = Vector3.One;

    /// <summary>How many are in the air. Of boxes with half a piece, every second has one.</summary>
    public float Count;

    /// <summary>How often in a second they fall through the box.</summary>
    public float CyclesPerSecond = 1;

    /// <summary>How often they have done so by now.</summary>
    public double Cycles;

    protected override void OnEnabled() => All.Add(this);
    protected override void OnDisabled() => All.Remove(this);
    protected internal override void OnUpdate() => Cycles += CyclesPerSecond * Clock.Delta;
}
