namespace Engine;

/// <summary>
/// A change spread over time. <c>apply</c> gets the eased share at once and then every frame, so whoever calls decides
/// what moves: <c>Tween.Run(group, 0.25f, share => group.Alpha = share)</c>. A tween can be kept and played again, both
/// ways. It ends without a word when its target is destroyed.
/// </summary>
public sealed class Tween : IWait
{
    public const int Forever = int.MaxValue;

    enum Phase { Waiting, Running, Done }

    static readonly IterationSafeList<Tween> playing = new();

    readonly IDestroyable target;
    readonly float seconds;
    readonly Action<float> apply;
    ListHandle<Tween>? seat;
    Phase phase;
    double time, shown = double.NaN;        // seconds with the delay; rounds without it
    bool isBackwards;

    /// <param name="target">What is changed: others can stop or finish everything that runs on it.</param>
    public Tween(IDestroyable target, float seconds, Action<float> apply) => (this.target, this.seconds, this.apply) = (target, seconds, apply);

    /// <summary>
    /// Several tweens as one, each with its own delay: a timeline, on which a part without duration is a cue. List them in the
    /// order of time: later ones have the last word.
    /// </summary>
    public Tween(IDestroyable target, params Tween[] parts) : this(target, (float)parts.Max(part => part.End), Together(parts)) => Ease = Easing.Linear;

    public Ease Ease { get; init; } = Easing.OutQuad;

    /// <summary>The first share is applied before the delay already, so that nothing jumps after it.</summary>
    public float Delay { get; init; }

    public int Loops { get; init; } = 1;

    /// <summary>Every second round goes back.</summary>
    public bool IsPingPong { get; init; }

    /// <summary>Stands still while the game is paused. Without it, time is real: the interface never stands still.</summary>
    public bool UsesScaledTime { get; init; }

    /// <summary>When the delay is over.</summary>
    public Action? OnStart { get; init; }

    /// <summary>At the end, but not at the start reached backwards. The tween may be played again right here.</summary>
    public Action? OnDone { get; init; }

    /// <summary>Also before it has been played.</summary>
    public bool IsDone => seat is null;

    /// <summary>Seconds since the end of the delay.</summary>
    public float Elapsed => (float)(time - Delay);

    double Length => (double)seconds * Loops;
    double End => Delay + Length;

    /// <summary>Makes a tween and plays it.</summary>
    public static Tween Run(IDestroyable target, float seconds, Action<float> apply, Ease? ease = null, float delay = 0, bool inGameTime = false, Action? done = null) =>
        new Tween(target, seconds, apply) { Ease = ease ?? Easing.OutQuad, Delay = delay, UsesScaledTime = inGameTime, OnDone = done }.Play();

    /// <summary>Goes on from where it is.</summary>
    public Tween Play() => Play(backwards: false);

    public Tween PlayBackwards() => Play(backwards: true);

    public Tween Restart()
    {
        Rewind();
        return Play();
    }

    /// <summary>Leaves everything as it is now.</summary>
    public void Stop()
    {
        seat?.Remove();
        seat = null;
    }

    /// <summary>Back to the start, and stays there.</summary>
    public void Rewind()
    {
        Stop();
        (time, phase, shown) = (0, Phase.Waiting, double.NaN);
        if (target.Exists()) Show();
    }

    /// <summary>Jumps to the end. What never ends just stops.</summary>
    public void Finish(bool silently = false)
    {
        Stop();
        if (Loops == Forever) return;
        if (silently) phase = Phase.Done;
        MoveTo(End);
    }

    /// <returns>How many there were.</returns>
    public static int StopAll(IDestroyable? target = null) => ForAll(target, static tween => tween.Stop());

    public static int FinishAll(IDestroyable target, bool silently = false) => ForAll(target, tween => tween.Finish(silently));

    internal static void AdvanceAll() => playing.ForEach(static tween => tween.Advance(tween.UsesScaledTime ? Clock.Delta : Clock.UnscaledDelta));

    static int ForAll(IDestroyable? target, Action<Tween> call)
    {
        int count = 0;
        playing.ForEach(tween =>
        {
            if (target is not null && tween.target != target) return;
            count++;
            call(tween);
        });
        return count;
    }

    static Action<float> Together(Tween[] parts)
    {
        double length = parts.Max(part => part.End), last = 0;
        return share =>
        {
            double now = share * length;
            bool isForward = now > last;
            for (int i = 0; i < parts.Length; i++) parts[isForward ? i : ^(i + 1)].MoveTo(now);     // on the way back the first ones have the last word
            last = now;
        };
    }

    Tween Play(bool backwards)
    {
        isBackwards = backwards;
        seat ??= playing.Add(this);
        Advance(0);
        return this;
    }

    void Advance(float by)
    {
        double to = isBackwards ? time - by : time + by;
        if (isBackwards ? to <= 0 : to >= End) Stop();      // first, for the callbacks may play it again
        try { MoveTo(to); }
        catch
        {
            Stop();                                         // or it would fail in every frame
            throw;
        }
    }

    void MoveTo(double to)
    {
        if (!target.Exists()) { Stop(); return; }
        bool isBack = to < time;
        time = Math.Clamp(to, 0, End);
        if (phase == Phase.Waiting && time >= Delay && !isBack) Enter(Phase.Running, OnStart);
        Show();
        if (isBack) phase = time > 0 ? Phase.Running : Phase.Waiting;
        else if (phase == Phase.Running && time >= End) Enter(Phase.Done, OnDone);
    }

    void Enter(Phase next, Action? callback)
    {
        phase = next;
        callback?.Invoke();
    }

    void Show()
    {
        double rounds = time < Delay ? 0 : seconds > 0 ? Math.Min(time - Delay, Length) / seconds : 1;
        if (rounds == shown) return;
        shown = rounds;
        int whole = Math.Min((int)rounds, Loops - 1);
        float share = (float)(rounds - whole);
        apply(Ease(IsPingPong && whole % 2 == 1 ? 1 - share : share));
    }
}
