using System.Numerics;

namespace Engine;

/// <summary>The limbs of a character that inverse kinematics can move.</summary>
public enum Limb { LeftFoot, RightFoot, LeftHand, RightHand }

/// <summary>Where inverse kinematics should put a hand or foot, in world space.</summary>
/// <param name="Weight">From 0, which keeps the animated pose, to 1, which puts the limb on the goal.</param>
public record struct IKGoal(Vector3 Position, Quaternion Rotation, float Weight);

/// <summary>
/// The inverse kinematics (IK) of one animator: a goal for each limb, and an analytic two-bone solver that bends knees
/// and elbows to reach it. Every IK pass begins with the goals on the animated hands and feet, at weight 0.
/// </summary>
public sealed class InverseKinematics
{
    const float BendBias = 0.02f;               // metres; decides which way a straight limb bends
    const float MinLength = 1e-4f;

    // The wrist or ankle of each limb. Its parent is the elbow or knee, whose parent is the shoulder or hip.
    static readonly int[] endBones = [.. new[] { "footL", "footR", "handL", "handR" }.Select(Skeleton.IndexOf)];

    readonly IKGoal[] goals = new IKGoal[endBones.Length];

    /// <summary>How far the whole body is moved from its animated place before the limbs are solved.</summary>
    public Vector3 BodyOffset { get; set; }

    public ref IKGoal this[Limb limb] => ref goals[(int)limb];

    /// <summary>Puts every goal on its animated limb, at weight 0.</summary>
    internal void Reset(BonePose[] pose, Matrix4x4[] boneToModel, SceneObject body)
    {
        BodyOffset = default;
        for (int limb = 0; limb < goals.Length; limb++)
        {
            int bone = endBones[limb];
            var position = Vector3.Transform(boneToModel[bone].Translation, body.LocalToWorld);
            goals[limb] = new(position, body.Rotation * GetModelRotation(pose, bone), Weight: 0);
        }
    }

    /// <summary>Changes a pose so that the limbs reach their goals, or point at those that are too far away.</summary>
    /// <param name="boneToModel">The bone matrices of the pose before the change.</param>
    internal void Solve(BonePose[] pose, Matrix4x4[] boneToModel, SceneObject body)
    {
        if (!Matrix4x4.Invert(body.LocalToWorld, out var worldToModel)) return;

        var offset = Vector3.TransformNormal(BodyOffset, worldToModel);
        pose[0] = pose[0] with { Translation = pose[0].Translation + offset };

        for (int limb = 0; limb < goals.Length; limb++)
        {
            var (position, rotation, weight) = goals[limb];
            if (weight <= 0) continue;

            // The matrices do not contain the body's offset, so it is taken off the goal instead.
            var modelPosition = Vector3.Transform(position, worldToModel) - offset;
            var modelRotation = Quaternion.Inverse(body.Rotation) * rotation;
            SolveLimb((Limb)limb, new(modelPosition, modelRotation, MathF.Min(weight, 1)), pose, boneToModel);
        }
    }

    static void SolveLimb(Limb limb, IKGoal goal, BonePose[] pose, Matrix4x4[] boneToModel)
    {
        int end = endBones[(int)limb];
        int lower = Skeleton.Parents[end];
        int upper = Skeleton.Parents[lower];
        var root = boneToModel[upper].Translation;
        var joint = boneToModel[lower].Translation - root;
        var tip = boneToModel[end].Translation - root;

        var target = Vector3.Lerp(tip, goal.Position - root, goal.Weight);
        if (target.Length() < MinLength) return;

        // Knees bend forwards and elbows backwards, unless the animation clearly bends them another way.
        var upperRotation = GetModelRotation(pose, upper);
        var hinge = upperRotation.Rotate(limb <= Limb.RightFoot ? Vector3.UnitX : -Vector3.UnitX);
        var direction = Vector3.Normalize(target);
        var pole = Reject(joint, Vector3.Normalize(tip)) + Vector3.Cross(direction, hinge) * BendBias;

        var newJoint = PlaceJoint(target, Reject(pole, direction), joint.Length(), Vector3.Distance(joint, tip));
        var upperTurn = Rotations.FromTo(joint, newJoint);
        var lowerTurn = Rotations.FromTo(upperTurn.Rotate(tip - joint), target - newJoint) * upperTurn;

        var lowerRotation = lowerTurn * GetModelRotation(pose, lower);
        var endRotation = Quaternion.Slerp(GetModelRotation(pose, end), goal.Rotation, goal.Weight);
        SetModelRotation(pose, upper, upperTurn * upperRotation);
        SetModelRotation(pose, lower, lowerRotation);
        SetModelRotation(pose, end, endRotation);
    }

    /// <summary>Returns the place of a knee or elbow, relative to the limb's root, by the law of cosines.</summary>
    /// <param name="bend">The side towards which the joint bends, perpendicular to the target.</param>
    static Vector3 PlaceJoint(Vector3 target, Vector3 bend, float upperLength, float lowerLength)
    {
        float distance = target.Length();
        float along = (distance * distance + upperLength * upperLength - lowerLength * lowerLength) / (2 * distance);
        along = Math.Clamp(along, -upperLength, upperLength);

        float aside = MathF.Sqrt(upperLength * upperLength - along * along);
        return target / distance * along + bend / MathF.Max(bend.Length(), MinLength) * aside;
    }

    /// <summary>Returns the part of a vector that is perpendicular to a unit direction.</summary>
    static Vector3 Reject(Vector3 vector, Vector3 direction) => vector - direction * Vector3.Dot(vector, direction);

    static Quaternion GetModelRotation(BonePose[] pose, int bone) =>
        bone < 0 ? Quaternion.Identity : GetModelRotation(pose, Skeleton.Parents[bone]) * pose[bone].Rotation;

    static void SetModelRotation(BonePose[] pose, int bone, Quaternion rotation)
    {
        var local = Quaternion.Inverse(GetModelRotation(pose, Skeleton.Parents[bone])) * rotation;
        pose[bone] = pose[bone] with { Rotation = Quaternion.Normalize(local) };
    }
}
