using System.Numerics;

namespace Engine;

/// <summary>The local axis along which a capsule is long.</summary>
public enum CapsuleDirection { XAxis, YAxis, ZAxis }

/// <summary>Casts the soft shadow of a capsule, such as a person.</summary>
public sealed class ProxyShadowCapsule : ProxyShadowBase, IContentComponent
{
    const float Inset = 0.001f, MinSize = 0.1f;         // metres

    Vector3 worldCentre, begin, end;
    float worldRadius, worldHeight;

    public float Radius { get; init; } = 0.5f;

    /// <summary>The full length of the capsule with both caps.</summary>
    public float Height { get; init; } = 1;

    public CapsuleDirection Direction { get; init; } = CapsuleDirection.YAxis;

    /// <summary>The distance from the capsule, in metres, at which its shadow has faded away.</summary>
    public float MaxDistance { get; init; } = 10;

    private protected override int KindOrder => 1;

    private protected override void RefreshValues(in Matrix4x4 localToWorld)
    {
        var scale = localToWorld.AxisScales;
        var (axis, length, width) = Direction switch
        {
            CapsuleDirection.XAxis => (localToWorld.X, scale.X, MathF.Max(scale.Y, scale.Z)),
            CapsuleDirection.YAxis => (localToWorld.Y, scale.Y, MathF.Max(scale.X, scale.Z)),
            _ => (localToWorld.Z, scale.Z, MathF.Max(scale.X, scale.Y)),
        };

        worldCentre = Vector3.Transform(Center, localToWorld);
        worldRadius = (Height / 2).IsNearly(Radius) ? (Radius - 0.01f) * width : MathF.Max(Radius, 0) * width;
        worldHeight = MathF.Max(MathF.Max(Height, 0) * length, 2 * worldRadius + Inset);

        var offset = Vector3.Normalize(axis.AsVector3()) * (worldHeight / 2 - worldRadius);
        begin = worldCentre + offset;
        end = worldCentre - offset;
    }

    private protected override bool TryCreateEntry(in ProxyShadowLight light, out ProxyShadowEntry entry)
    {
        entry = default;
        if (!(worldRadius > 0)) return false;

        float radius = worldRadius * (light.IsIndirect ? 2 : 1);
        float size = MathF.Max((light.IsIndirect ? 2 : 1.1f) * MathF.Max(worldHeight / 2, radius), MinSize);
        float distance = size * light.Ratio;
        entry.SetCone(
            worldCentre,
            light.GetDirectionAt(worldCentre),
            distance,
            start: distance - size * (light.IsIndirect ? 2 : 1),
            length: light.LimitLength(size + 2.8875f * light.Ratio * size + distance),
            spread: light.Spread);
        entry.Shape = new()
        {
            X = new(begin, radius - Inset),
            Y = new(end, 0),
            W = new(0, 0, 0, (float)ProxyShadowKind.Capsule),
        };
        entry.Distances = new(Bias / 10, MaxDistance, 0);
        entry.Color = Color.AsVector.AsVector3();
        return true;
    }
}
