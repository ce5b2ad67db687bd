using System.Numerics;
using Engine;

namespace Game;

/// <summary>Morphs the shapes on one bone from their modelled size towards a fuller one, by scaling the bone.</summary>
public sealed class BlendShapeController : IValidatable
{
    public string boneName = "bag:Body";

    /// <summary>The scale of the bone at a weight of 1.</summary>
    public Vector3 fullScale = new(2, 1.25f, 1.25f);

    public Curve remapCurve = new([0, 0], [1, 1]);

    /// <summary>Whether the curve's value is limited to between 0 and 1.</summary>
    public bool clamp = true;

    /// <summary>Morphs the bone of an animator by a weight that the curve remaps.</summary>
    /// <param name="size">A further uniform scale; 0 hides the shapes.</param>
    public void Apply(Animator animator, float weight, float size = 1)
    {
        float value = remapCurve.Evaluate(weight);
        if (clamp) value = Math.Clamp(value, 0, 1);
        animator.SetBoneScale(Skeleton.IndexOf(boneName), Vector3.Lerp(Vector3.One, fullScale, value) * size);
    }

    void IValidatable.Validate() => Skeleton.IndexOf(boneName);
}
