namespace Engine;

/// <summary>
/// A tween: animates something by passing its eased progress, from 0 to 1, to a callback at once and then every frame,
/// as in <c>Tween.Run(group, 0.25f, progress => group.Alpha = progress)</c>. It can be replayed in both directions,
/// and stops silently when its target is destroyed.
/// </summary>
public sealed class Tween : IWait
{
    /// <summary>The loop count that makes a tween repeat until it is stopped.</summary>
    public const int Forever = int.MaxValue;

    static readonly IterationSafeList<Tween> playing = new();

    readonly IDestroyable target;
    readonly float loopSeconds;
    readonly Action<float> apply;
    ListHandle<Tween>? handle;              // null unless the tween is playing
    Phase phase;
    double time;                            // the playhead in seconds, including the delay
    double appliedLoops = double.NaN;       // the position that was last applied, in loops
    bool isBackwards;

    /// <summary>Creates a tween without playing it.</summary>
    /// <param name="target">The animated object. The tween ends with it, and can be stopped through it.</param>
    /// <param name="seconds">The duration of one loop.</param>
    /// <param name="apply">Receives the eased progress.</param>
    public Tween(IDestroyable target, float seconds, Action<float> apply)
    {
        this.target = target;
        loopSeconds = seconds;
        this.apply = apply;
    }

    /// <summary>
    /// Creates a timeline (a tween sequence) that plays several tweens, each starting at its own delay. A part without
    /// duration acts as a cue. List the parts in order of time: where they overlap, the later one wins.
    /// </summary>
    public Tween(IDestroyable target, params Tween[] parts)
        : this(target, (float)parts.Max(part => part.EndTime), CreateTimeline(parts))
    {
        Ease = Easing.Linear;
    }

    public Ease Ease { get; init; } = Easing.OutQuad;

    /// <summary>Seconds before the tween starts. Its start value is applied at once, so that nothing jumps.</summary>
    public float Delay { get; init; }

    /// <summary>How many times the tween runs, or <see cref="Forever"/>.</summary>
    public int Loops { get; init; } = 1;

    /// <summary>Whether every second loop of the tween runs backwards.</summary>
    public bool IsPingPong { get; init; }

    /// <summary>Whether the tween follows game time and so pauses with the game. By default it does not.</summary>
    public bool UsesScaledTime { get; init; }

    /// <summary>Called when the tween's delay is over and it starts to move.</summary>
    public Action? OnStart { get; init; }

    /// <summary>Called when the tween reaches its end playing forwards. The callback may play it again.</summary>
    public Action? OnDone { get; init; }

    /// <summary>Whether the tween is not playing: it has finished, been stopped, or never been played.</summary>
    public bool IsDone => handle is null;

    /// <summary>The tween's position in seconds since the end of its delay; negative during the delay.</summary>
    public float Elapsed => (float)(time - Delay);

    double Duration => (double)loopSeconds * Loops;
    double EndTime => Delay + Duration;

    /// <summary>Creates a tween and starts playing it.</summary>
    public static Tween Run(
        IDestroyable target,
        float seconds,
        Action<float> apply,
        Ease? ease = null,
        float delay = 0,
        bool usesScaledTime = false,
        Action? done = null)
    {
        var tween = new Tween(target, seconds, apply)
        {
            Ease = ease ?? Easing.OutQuad,
            Delay = delay,
            UsesScaledTime = usesScaledTime,
            OnDone = done,
        };
        return tween.Play();
    }

    /// <summary>Plays the tween forwards from its current position.</summary>
    public Tween Play() => Play(backwards: false);

    /// <summary>Plays the tween backwards from its current position.</summary>
    public Tween PlayBackwards() => Play(backwards: true);

    /// <summary>Plays the tween forwards from its beginning, including the delay.</summary>
    public Tween Restart()
    {
        Rewind();
        return Play();
    }

    /// <summary>Stops the tween at its current position, without calling any callback.</summary>
    public void Stop()
    {
        handle?.Remove();
        handle = null;
    }

    /// <summary>Stops the tween, moves it to its beginning and applies the start value.</summary>
    public void Rewind()
    {
        Stop();
        time = 0;
        phase = Phase.NotStarted;
        appliedLoops = double.NaN;
        if (target.Exists()) ApplyProgress();
    }

    /// <summary>Stops the tween and jumps to its end. A tween that loops forever only stops.</summary>
    /// <param name="silently">True to skip <see cref="OnStart"/> and <see cref="OnDone"/>.</param>
    public void Finish(bool silently = false)
    {
        Stop();
        if (Loops == Forever) return;

        if (silently) phase = Phase.Done;
        Seek(EndTime);
    }

    /// <summary>Stops all tweens playing on a target, or on every target if null, and returns their number.</summary>
    public static int StopAll(IDestroyable? target = null)
    {
        int count = 0;
        foreach (var tween in playing)
        {
            if (target is not null && tween.target != target) continue;

            tween.Stop();
            count++;
        }
        return count;
    }

    /// <summary>Jumps all tweens playing on a target to their end, and returns their number.</summary>
    public static int FinishAll(IDestroyable target, bool silently = false)
    {
        int count = 0;
        playing.ForEach(tween =>
        {
            if (tween.target != target) return;

            count++;
            tween.Finish(silently);
        });
        return count;
    }

    internal static void AdvanceAll() =>
        playing.ForEach(static tween => tween.Advance(tween.UsesScaledTime ? Clock.Delta : Clock.UnscaledDelta));

    static Action<float> CreateTimeline(Tween[] parts)
    {
        double duration = parts.Max(part => part.EndTime);
        double previousTime = 0;
        return progress =>
        {
            double newTime = progress * duration;
            bool isForwards = newTime > previousTime;

            // Going backwards, the parts are applied in reverse, so that the earliest one wins.
            for (int i = 0; i < parts.Length; i++) parts[isForwards ? i : ^(i + 1)].Seek(newTime);
            previousTime = newTime;
        };
    }

    Tween Play(bool backwards)
    {
        isBackwards = backwards;
        handle ??= playing.Add(this);
        Advance(0);
        return this;
    }

    void Advance(float seconds)
    {
        double newTime = isBackwards ? time - seconds : time + seconds;
        bool reachesEnd = isBackwards ? newTime <= 0 : newTime >= EndTime;
        if (reachesEnd) Stop();             // before the callbacks, which may play the tween again

        try
        {
            Seek(newTime);
        }
        catch
        {
            Stop();                         // otherwise the callback would throw in every frame
            throw;
        }
    }

    /// <summary>Moves the tween's playhead, applies the progress, and calls the callbacks that are due.</summary>
    void Seek(double newTime)
    {
        if (!target.Exists())
        {
            Stop();
            return;
        }

        bool movesBack = newTime < time;
        time = Math.Clamp(newTime, 0, EndTime);
        if (phase == Phase.NotStarted && time >= Delay && !movesBack) EnterPhase(Phase.Running, OnStart);

        ApplyProgress();

        if (movesBack) phase = time > 0 ? Phase.Running : Phase.NotStarted;
        else if (phase == Phase.Running && time >= EndTime) EnterPhase(Phase.Done, OnDone);
    }

    void EnterPhase(Phase newPhase, Action? callback)
    {
        phase = newPhase;
        callback?.Invoke();
    }

    void ApplyProgress()
    {
        double loops = GetElapsedLoops();
        if (loops == appliedLoops) return;
        appliedLoops = loops;

        int loopIndex = Math.Min((int)loops, Loops - 1);
        float progress = (float)(loops - loopIndex);
        bool isReturning = IsPingPong && loopIndex % 2 == 1;
        apply(Ease(isReturning ? 1 - progress : progress));
    }

    double GetElapsedLoops()
    {
        if (time < Delay) return 0;
        return loopSeconds > 0 ? Math.Min(time - Delay, Duration) / loopSeconds : 1;
    }

    /// <summary>How far a tween has come, which decides whether its start or end callback is still due.</summary>
    enum Phase { NotStarted, Running, Done }
}
