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
