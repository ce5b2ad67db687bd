using System.Numerics;

namespace Engine;

/// <summary>Casts the soft shadow of a sphere.</summary>
public sealed class ProxyShadowSphere : ProxyShadowBase, IContentComponent
{
    const float Inset = 0.01f, MinRadius = 0.1f;        // metres

    Vector3 worldCentre;
    float worldRadius;

    public float Radius { get; init; } = 0.5f;

    /// <summary>The distance from the sphere, in metres, at which its shadow has faded away.</summary>
    public float MaxDistance { get; init; } = 10;

    private protected override int KindOrder => 0;

    private protected override bool FollowsWhenStatic => true;

    private protected override void RefreshValues(in Matrix4x4 localToWorld)
    {
        worldCentre = Vector3.Transform(Center, localToWorld);
        worldRadius = Radius * localToWorld.MaxScale;
    }

    private protected override bool TryCreateEntry(in ProxyShadowLight light, out ProxyShadowEntry entry)
    {
        entry = default;
        float radius = worldRadius * (light.IsIndirect ? 2 : 1);
        if (radius <= 0) return false;

        float size = MathF.Max(radius, MinRadius);
        float distance = size * light.Ratio;
        entry.SetCone(
            worldCentre,
            light.GetDirectionAt(worldCentre),
            distance,
            start: distance - size,
            length: light.LimitLength(size + 5.775f * light.Ratio * size + distance),
            spread: light.Spread * 1.5f);
        entry.Shape = new()
        {
            X = new(worldCentre, radius - Inset),
            W = new(0, 0, 0, (float)ProxyShadowKind.Sphere),
        };
        entry.Distances = new(Bias / 10, MaxDistance, 0);
        entry.Color = Color.AsVector.AsVector3();
        return true;
    }
}
