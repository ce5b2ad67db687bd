namespace Engine;

/// <summary>A component that plays one cutscene timeline at a time.</summary>
public sealed class TimelineDirector : Component
{
    readonly Queue<TimelineClip> upcoming = [];
    readonly List<TimelineClip> playing = [];

    /// <summary>Raised when the director's timeline has reached its end or is stopped.</summary>
    public event Action? OnStopped;

    /// <summary>The timeline that the director plays, played last, or holds ready.</summary>
    public Timeline? Timeline { get; set; }

    /// <summary>Whether the timeline follows game time, and so stands still while the game is paused.</summary>
    public bool UsesScaledTime { get; set; } = true;

    public bool IsPlaying { get; private set; }

    /// <summary>The seconds since the director's timeline has begun.</summary>
    public float Time { get; private set; }

    /// <summary>Plays a timeline from its beginning, after stopping the one that is playing.</summary>
    public void Play(Timeline timeline)
    {
        Stop();
        Timeline = timeline;
        foreach (var clip in timeline.clips.OrderBy(static clip => clip.start)) upcoming.Enqueue(clip);

        Time = 0;
        IsPlaying = true;
    }

    public void Stop()
    {
        if (!IsPlaying) return;

        IsPlaying = false;
        upcoming.Clear();
        PauseClipsEndingBy(float.PositiveInfinity);
        OnStopped.InvokeSafely(this);
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying) return;

        Time += UsesScaledTime ? Clock.Delta : Clock.UnscaledDelta;
        while (upcoming.TryPeek(out var next) && next.start <= Time)
        {
            playing.Add(upcoming.Dequeue());
            next.OnPlay();
        }

        PauseClipsEndingBy(Time);
        if (upcoming.Count == 0 && playing.Count == 0) Stop();
    }

    protected override void OnDisabled() => Stop();

    void PauseClipsEndingBy(float moment)
    {
        for (int i = 0; i < playing.Count; i++)
        {
            var clip = playing[i];
            if (clip.EndTime > moment) continue;

            playing.RemoveAt(i--);
            clip.OnPause();
        }
    }
}
