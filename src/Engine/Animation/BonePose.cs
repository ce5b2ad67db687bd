using System.Numerics;

namespace Engine;

/// <summary>How a bone is turned, moved and scaled, seen from the one it hangs on.</summary>
readonly record struct BonePose(Quaternion Rotation, Vector3 Translation, Vector3 Scale)
{
    /// <summary>A figure that stands straight, its arms hanging down, its mouth closed.</summary>
    public static readonly BonePose[] BindPose = [.. Skeleton.Names.Select((_, bone) =>
        new BonePose(Quaternion.Identity, Vector3.Zero, bone == Skeleton.IndexOf("oh") ? Vector3.Zero : Vector3.One))];

    public static BonePose Lerp(in BonePose from, in BonePose to, float share) =>
        new(Quaternion.Lerp(from.Rotation, to.Rotation, share), Vector3.Lerp(from.Translation, to.Translation, share), Vector3.Lerp(from.Scale, to.Scale, share));

    /// <summary>The way from the bone to the one it hangs on.</summary>
    public Matrix4x4 ToParent(Vector3 joint)
    {
        var place = Matrix4x4.CreateFromQuaternion(Rotation);
        if (Scale != Vector3.One) place = Matrix4x4.CreateScale(Scale) * place;
        place.Translation = joint + Translation;
        return place;
    }
}
