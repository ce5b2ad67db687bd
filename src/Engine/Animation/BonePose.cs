using System.Numerics;

namespace Engine;

/// <summary>The animated rotation, translation and scale of one bone, in the space of its parent bone.</summary>
/// <param name="Translation">The displacement of the bone's joint from its position in the bind pose.</param>
readonly record struct BonePose(Quaternion Rotation, Vector3 Translation, Vector3 Scale)
{
    static readonly BonePose identity = new(Quaternion.Identity, Vector3.Zero, Vector3.One);

    /// <summary>
    /// The pose of every bone when no clip plays: the character stands upright with hanging arms, and the bone of the
    /// open mouth is scaled to zero to hide it.
    /// </summary>
    public static readonly BonePose[] BindPose = CreateBindPose();

    public static BonePose Lerp(in BonePose from, in BonePose to, float amount) => new(
        Quaternion.Lerp(from.Rotation, to.Rotation, amount),
        Vector3.Lerp(from.Translation, to.Translation, amount),
        Vector3.Lerp(from.Scale, to.Scale, amount));

    /// <summary>Returns the matrix from a posed bone's local space to the space of its parent bone.</summary>
    /// <param name="jointOffset">The bind position of the bone's joint, relative to its parent's joint.</param>
    public Matrix4x4 ToParent(Vector3 jointOffset)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(Rotation);
        if (Scale != Vector3.One) matrix = Matrix4x4.CreateScale(Scale) * matrix;
        matrix.Translation = jointOffset + Translation;
        return matrix;
    }

    static BonePose[] CreateBindPose()
    {
        var pose = new BonePose[Skeleton.BoneCount];
        Array.Fill(pose, identity);
        pose[Skeleton.IndexOf("oh")] = identity with { Scale = Vector3.Zero };
        return pose;
    }
}
