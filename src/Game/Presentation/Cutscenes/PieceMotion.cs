using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// An asset that says how a part of a model moves in a cutscene, relative to its place at rest. Each curve runs over
/// the length of the clip, from 0 to 1, in the axes of the model's recipe; one that is left out keeps the part at rest.
/// </summary>
public sealed class PieceMotion : Asset
{
    /// <summary>Metres from the place at rest.</summary>
    public Curve? atX, atY, atZ;

    /// <summary>Degrees about the part's own origin.</summary>
    public Curve? turnX, turnY, turnZ;

    /// <summary>Factors on the part's size.</summary>
    public Curve? scaleX, scaleY, scaleZ;

    /// <summary>Returns how far the part is from its place at rest, in world space.</summary>
    public Vector3 GetOffset(float progress) =>
        new(Evaluate(atX, progress, 0), Evaluate(atY, progress, 0), -Evaluate(atZ, progress, 0));

    /// <summary>Returns the degrees about the recipe's axes by which the part is turned.</summary>
    public Vector3 GetDegrees(float progress) =>
        new(Evaluate(turnX, progress, 0), Evaluate(turnY, progress, 0), Evaluate(turnZ, progress, 0));

    public Vector3 GetScale(float progress) =>
        new(Evaluate(scaleX, progress, 1), Evaluate(scaleY, progress, 1), Evaluate(scaleZ, progress, 1));

    static float Evaluate(Curve? curve, float progress, float atRest) => curve?.Evaluate(progress) ?? atRest;
}

/// <summary>The pose of an object at rest, from which <see cref="PieceMotion"/>s move it.</summary>
sealed class RestPose(SceneObject target)
{
    readonly Vector3 position = target.LocalPosition, scale = target.LocalScale;
    readonly Quaternion rotation = target.LocalRotation;

    /// <summary>Poses the object as a motion has it at a moment, from 0 to 1.</summary>
    public void Move(PieceMotion motion, float progress)
    {
        target.LocalPosition = position + motion.GetOffset(progress);
        target.LocalRotation = rotation * Placement.GetWorldRotation(motion.GetDegrees(progress));
        target.LocalScale = scale * motion.GetScale(progress);
    }

    public void Restore()
    {
        target.LocalPosition = position;
        target.LocalRotation = rotation;
        target.LocalScale = scale;
    }
}
