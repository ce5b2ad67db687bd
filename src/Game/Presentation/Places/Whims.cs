using Engine;

namespace Game;

/// <summary>A movement on top of the usual ones, now and then: somebody laughs, shrugs, or cannot believe it.</summary>
sealed class Whims(IReadOnlyList<string> clips)
{
    double next = Clock.Time + Rng.Float(4, 30);

    public string Choose(Animator animator, AnimationLayer layer)
    {
        if (layer.State != "" && !layer.HasEnded) return layer.State;
        if (clips.Count == 0 || Clock.Time < next || animator.Is(Stroll.Walk)) return "";
        next = Clock.Time + Rng.Float(12, 40);
        return clips[Rng.Int(0, clips.Count)];
    }
}
