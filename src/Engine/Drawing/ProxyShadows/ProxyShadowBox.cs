using System.Numerics;

namespace Engine;

/// <summary>Casts the soft shadow of a box, such as the wagon or a piece of furniture. Lamps ignore it.</summary>
public sealed class ProxyShadowBox : ProxyShadowBase, IContentComponent
{
    const float Inset = 0.001f, MinSize = 0.1f;         // metres

    Vector3 worldCentre;
    Matrix4x4 shape;
    float maxSize;

    public Vector3 Size { get; init; } = Vector3.One;

    /// <summary>Rotation about the object's vertical axis in radians, clockwise seen from above.</summary>
    public float Yaw { get; init; }

    /// <summary>The distance from the box, in metres, at which its shadow has faded away.</summary>
    public float FadeDistance { get; init; } = 1;

    /// <summary>Whether the box is shaded like a stretched sphere, which is cheaper and has no corners.</summary>
    public bool IsCheap { get; init; }

    private protected override int KindOrder => 2;

    private protected override void RefreshValues(in Matrix4x4 localToWorld)
    {
        var size = Size * localToWorld.AxisScales;
        maxSize = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        worldCentre = Vector3.Transform(Center, localToWorld);

        var toWorld = Matrix4x4.CreateRotationY(Yaw)
            * Matrix4x4.CreateFromQuaternion(Object.Rotation)
            * Matrix4x4.CreateTranslation(worldCentre);
        Matrix4x4.Invert(toWorld, out shape);
        shape.M14 = MathF.Abs(size.X / 2 - Inset);
        shape.M24 = MathF.Abs(size.Y / 2 - Inset);
        shape.M34 = MathF.Abs(size.Z / 2 - Inset);
        shape.M44 = (float)(IsCheap ? ProxyShadowKind.CheapBox : ProxyShadowKind.Box);
    }

    private protected override bool TryCreateEntry(in ProxyShadowLight light, out ProxyShadowEntry entry)
    {
        entry = default;
        if (light.IsPoint || maxSize <= 0) return false;

        float distance = MathF.Max(maxSize, MinSize) * light.Ratio;
        entry.SetCone(
            worldCentre,
            light.Forward,
            distance,
            start: distance - maxSize,
            length: light.LimitLength(distance + MathF.Max(light.Ratio * light.Ratio, 10) * FadeDistance),
            spread: light.Spread);
        entry.Shape = shape;
        entry.Distances = new(Bias / 10, FadeDistance, 0);
        entry.Color = Color.AsVector.AsVector3();
        return true;
    }
}
