namespace Engine;

/// <summary>One layer of an animator: a state machine that plays one animation clip at a time.</summary>
/// <param name="chooseState">
/// The layer's transition function, called every frame. It returns the name of the clip to play, or an empty string
/// to leave all bones to the layers below.
/// </param>
public sealed class AnimationLayer(string name, Func<Animator, AnimationLayer, string> chooseState)
{
    public string Name => name;

    /// <summary>The blend weight of the animation layer over the layers below it, from 0 to 1.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>The playback speed of the animation layer, which is multiplied by the speed of its animator.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The duration in seconds of the crossfade from one animation clip to the next.</summary>
    public float FadeSeconds { get; set; } = 0.25f;

    /// <summary>
    /// The phase, from 0 to 1, by which looping clips are shifted, so that characters do not move in sync.
    /// </summary>
    public float CycleOffset
    {
        get;
        set
        {
            if (Clip is { IsLooping: true, Seconds: > 0 })
                Time = (Time + (1 + value - field) * Length) % Length;
            field = value;
        }
    }

    /// <summary>The name of the clip that the animation layer has chosen, or an empty string for none.</summary>
    public string State { get; private set; } = "";

    /// <summary>The playback position in the current animation clip, in seconds.</summary>
    public float Time { get; set; }

    /// <summary>The length of the current animation clip in seconds, or 0 if there is none.</summary>
    public float Length => Clip?.Seconds ?? 0;

    /// <summary>
    /// Whether the animation layer has no clip or has played it to the end. Never true for a looping clip.
    /// </summary>
    public bool HasEnded => Clip is not { IsLooping: true } && Time >= Length;

    /// <summary>Raised when the animation layer changes state, with the names of the old and the new state.</summary>
    public event Action<string, string>? OnStateChanged;

    internal AnimationClip? Clip { get; private set; }

    internal void Reset()
    {
        State = "";
        Clip = null;
        Time = 0;
    }

    /// <summary>
    /// Swaps the animation layer's clip, keeping the playback position, if the layer is in the given state.
    /// </summary>
    internal void OverrideClip(string state, AnimationClip clip)
    {
        if (State == state) Clip = clip;
    }

    /// <summary>Runs the animation layer's transition function, and returns whether the state changed.</summary>
    internal bool UpdateState(Animator animator)
    {
        string next = chooseState(animator, this);
        string previous = State;
        if (next == previous) return false;

        Clip = next == "" ? null : animator.GetClip(next);
        State = next;
        Time = Clip is { IsLooping: true } ? CycleOffset * Length : 0;
        OnStateChanged?.Invoke(previous, next);
        return true;
    }

    /// <summary>Advances the playback of the layer's clip, and raises the animation events that it passes.</summary>
    internal void Advance(Animator animator, float seconds)
    {
        if (Clip is not { } clip) return;

        float from = Time;
        float to = from + seconds * Speed;
        if (!clip.IsLooping) to = MathF.Min(to, Length);

        foreach (var (time, eventName) in clip.Events)
        {
            bool isPassed = time >= from && time < to;
            bool isPassedInNextLoop = time + Length < to;
            bool isJustReached = !clip.IsLooping && time == to && from < to;
            if (isPassed || isPassedInNextLoop || isJustReached) animator.RaiseClipEvent(eventName);
        }

        Time = clip.IsLooping ? to % Length : to;
    }

    /// <summary>Blends the animation layer's current clip into a skeleton pose, with the layer's weight.</summary>
    internal void Apply(BonePose[] pose)
    {
        if (Weight > 0) Clip?.Apply(pose, Time, Weight);
    }
}
