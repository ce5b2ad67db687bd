namespace Engine;

/// <summary>
/// One of the movements that a figure makes at the same time. In every frame <paramref name="choose"/> says which clip plays: there
/// parameters are read, and one movement leads to the next. An empty name leaves the bones to the layers below.
/// </summary>
public sealed class AnimationLayer(string name, Func<Animator, AnimationLayer, string> choose)
{
    public string Name => name;

    /// <summary>How much it holds against the layers below, on the bones that its clip moves.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>Comes on top of the speed of the <see cref="Animator"/>.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>How long the figure takes to go over to the next clip.</summary>
    public float FadeSeconds { get; set; } = 0.25f;

    /// <summary>Where its loops begin, from 0 to 1: keeps neighbours from moving in step.</summary>
    public float CycleOffset { get; set; }

    /// <summary>What was chosen last.</summary>
    public string State { get; private set; } = "";

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; set; }
    public float Length => Clip?.Seconds ?? 0;
    public bool HasEnded => Clip is not { IsLooping: true } && Time >= Length;

    /// <summary>Gets the state that was left and the one that was entered.</summary>
    public event Action<string, string>? OnStateChanged;

    internal AnimationClip? Clip { get; private set; }

    internal void Reset() => (State, Clip, Time) = ("", null, 0);

    /// <summary>The movement goes on where it is, in another manner.</summary>
    internal void OverrideClip(string state, AnimationClip clip)
    {
        if (State == state) Clip = clip;
    }

    /// <summary>True when the state is another one now.</summary>
    internal bool UpdateState(Animator animator)
    {
        string next = choose(animator, this), last = State;
        if (next == last) return false;
        (State, Clip) = (next, next == "" ? null : animator.GetClip(next));
        Time = Clip is { IsLooping: true } ? CycleOffset * Length : 0;
        OnStateChanged?.Invoke(last, next);
        return true;
    }

    internal void Advance(Animator animator, float seconds)
    {
        if (Clip is not { } clip) return;
        float from = Time, to = from + seconds * Speed;
        if (!clip.IsLooping) to = MathF.Min(to, Length);
        foreach (var (time, call) in clip.Events)
            if (time >= from && time < to || time + Length < to || time == to && from < to && !clip.IsLooping) animator.RaiseClipEvent(call);
        Time = clip.IsLooping ? to % Length : to;
    }

    internal void Apply(BonePose[] pose)
    {
        if (Weight > 0) Clip?.Apply(pose, Time, Weight);
    }
}
