using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Puts the feet of a walking visitor on stairs. Each foot keeps its animated height above the floor below it and is
/// lifted more over raised floor, steps shorten when the visitor slows down, and the body follows the feet smoothly
/// where the visitor's own position jumps from tread to tread.
/// </summary>
public sealed class VisitorIKStepUp(Person body, PathFollower pathFollower) : FootIK(body)
{
    const float PassesPerSecond = 60;           // the rate at which the smoothing applies as written
    const float BodySmoothSeconds = 0.07f;
    const float FootRiseSpeed = 4;              // metres a second at which a foot changes to another tread
    const float FootFallSpeed = 2.5f;
    const float MaxStepHeight = 0.45f;          // metres; a larger change of height is a jump to another place

    /// <summary>
    /// The difference in height between floor and visitor from which a foot gets its full extra lift.
    /// </summary>
    public float yOffsetMax = 0.2f;

    /// <summary>The factor by which a foot is lifted higher than animated, at most.</summary>
    public float yOffsetMaxLerpValue = 1.2f;

    /// <summary>
    /// The height from which a lifted foot keeps its animated rotation instead of following the slope.
    /// </summary>
    public float rotationLerpMaxHeight = 0.2f;

    /// <summary>The share of a change in step length that is still to come after a sixtieth of a second.</summary>
    public float stepLengthSmoothing = 0.9f;

    // World heights, smoothed over time. Infinite until the first pass, which therefore snaps.
    float leftFloor = float.PositiveInfinity, rightFloor = float.PositiveInfinity;
    float bodyFloor = float.PositiveInfinity;

    float DeltaSeconds => Body.Animator.UsesScaledTime ? Clock.Delta : Clock.UnscaledDelta;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Body.StepLength = 1;
    }

    protected override void OnAnimatorIK(InverseKinematics ik)
    {
        UpdateStepLength();
        Place(ref ik[Limb.LeftFoot], ref leftFloor);
        Place(ref ik[Limb.RightFoot], ref rightFloor);

        // The body stays low enough for the leg on the lower tread to reach it.
        float target = MathF.Min(leftFloor, rightFloor);
        float blend = 1 - MathF.Exp(-DeltaSeconds / BodySmoothSeconds);
        bodyFloor = MathF.Abs(target - bodyFloor) > MaxStepHeight ? target : float.Lerp(bodyFloor, target, blend);
        ik.BodyOffset = Vector3.UnitY * (bodyFloor - Object.Position.Y);
    }

    void UpdateStepLength()
    {
        // Whoever stands keeps the feet where the animation has them, for example to stamp one. The speed is the
        // body's, because asking the follower for its current one would run its modules a second time.
        bool isStriding = Body.Animator.Layers[0].State == Person.WalkState;
        float target = isStriding ? Body.Speed / pathFollower.Speed : 1;
        float remaining = MathF.Pow(stepLengthSmoothing, DeltaSeconds * PassesPerSecond);
        Body.StepLength = Math.Clamp(float.Lerp(target, Body.StepLength, remaining), 0, 1);
    }

    void Place(ref IKGoal goal, ref float floor)
    {
        var local = ToLocal(goal.Position);
        var shortened = goal.Position + Object.Forward * local.Z * (Body.StepLength - 1);
        float rootHeight = Object.Position.Y;
        if (!TryFindFloor(shortened, out var hit) || MathF.Abs(hit.Point.Y - rootHeight) > MaxStepHeight)
        {
            floor = rootHeight;
            return;
        }

        floor = Approach(floor, hit.Point.Y);
        float raised = MathF.Min(MathF.Abs((floor - rootHeight + offsetY) / yOffsetMax), 1);
        float lift = MathF.Abs(local.Y) * float.Lerp(1, yOffsetMaxLerpValue, raised);

        float airborne = Math.Clamp(local.Y / rotationLerpMaxHeight, 0, 1);
        var rotation = Quaternion.Lerp(AlignWithFloor(hit), goal.Rotation, airborne);
        goal = new(hit.Point with { Y = floor + lift }, rotation, Weight: 1);
    }

    float Approach(float height, float target)
    {
        float change = target - height;
        if (MathF.Abs(change) > MaxStepHeight) return target;
        return height + Math.Clamp(change, -FootFallSpeed * DeltaSeconds, FootRiseSpeed * DeltaSeconds);
    }
}
