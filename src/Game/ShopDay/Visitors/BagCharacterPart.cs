using System.Numerics;
using Engine;

namespace Game;

/// <summary>A bag that swells with each book that its visitor buys, and may stay hidden until the first.</summary>
public sealed class BagCharacterPart : CharacterPart
{
    const float WeightPerSale = 0.1f;
    const float PopSeconds = 0.4f;

    public BlendShapeController[] blendShapeTargets = [new()];

    /// <summary>Whether a visitor has no bag before the first purchase. Other characters always show theirs.</summary>
    public bool invisibleAtStart;

    Visitor? visitor;
    Animator animator = null!;

    /// <summary>How many books the bag's visitor has bought.</summary>
    public int sales { get; private set; }

    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        animator = visualization.Body.Animator;
        visitor = visualization.Character as Visitor;
        if (visitor is null) return;

        visitor.OnVisitorBought += OnVisitorBought;
        if (invisibleAtStart) SetShape(weight: 0, size: 0);
    }

    protected override void OnDestroyed() => visitor?.OnVisitorBought -= OnVisitorBought;

    void OnVisitorBought()
    {
        // The bag springs into its new shape: out of nothing the first time, and later from a squeeze.
        float startSize = invisibleAtStart && sales == 0 ? 0 : 0.75f;
        sales++;

        Tween.StopAll(this);
        Tween.Run(this, PopSeconds, t => SetShape(sales * WeightPerSale, float.Lerp(startSize, 1, t)), Easing.OutBack);
    }

    void SetShape(float weight, float size)
    {
        foreach (var target in blendShapeTargets) target.Apply(animator, weight, size);
    }
}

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
