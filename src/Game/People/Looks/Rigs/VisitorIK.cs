using System.Numerics;
using Engine;

namespace Game;

/// <summary>Plants a person's feet on uneven ground and aligns them with its slope.</summary>
public sealed class VisitorIK(Person body) : FootIK(body)
{
    const float LiftedHeight = 0.04f;           // metres by which the animation lifts a foot that is fully in the air

    /// <summary>
    /// Whether a foot is planted only while the animation has it on the ground, and by the weight of the body's layer.
    /// </summary>
    public bool useLayerWeight = true;

    /// <summary>The weight of both feet while <see cref="useLayerWeight"/> is off.</summary>
    public float layerWeightOverwrite = 1;

    protected override void OnAnimatorIK(InverseKinematics ik)
    {
        Plant(ref ik[Limb.LeftFoot]);
        Plant(ref ik[Limb.RightFoot]);
    }

    void Plant(ref IKGoal goal)
    {
        if (!TryFindFloor(goal.Position, out var hit)) return;

        float lift = ToLocal(goal.Position).Y - Person.AnkleHeight * Body.LocalScale.Y;
        float footWeight = 1 - Math.Clamp(lift / LiftedHeight, 0, 1);
        float weight = useLayerWeight ? footWeight * Body.Animator.Layers[0].Weight : layerWeightOverwrite;
        goal = new(hit.Point + Vector3.UnitY * offsetY, AlignWithFloor(hit), weight);
    }
}
