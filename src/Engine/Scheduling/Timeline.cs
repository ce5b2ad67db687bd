using System.ComponentModel.DataAnnotations;

namespace Engine;

/// <summary>An asset that is a cutscene: clips that each begin at a fixed time and last a while.</summary>
public sealed class Timeline : Asset
{
    public TimelineClip[] clips = [];

    /// <summary>The length of the timeline in seconds, up to the end of its last clip.</summary>
    public float Duration => clips.Select(static clip => clip.EndTime).DefaultIfEmpty().Max();
}

/// <summary>
/// Base class of the things that a timeline does for a span of its time. A clip keeps no state, since several
/// directors may play the same timeline.
/// </summary>
public abstract class TimelineClip
{
    /// <summary>The seconds from the beginning of the timeline to that of the clip.</summary>
    [Range(0, double.MaxValue)] public float start;

    /// <summary>The length of the clip, in seconds.</summary>
    [Range(0, double.MaxValue)] public float duration = 0.5f;

    public float EndTime => start + duration;

    /// <summary>Called when the playhead reaches the clip, even if it leaves it again in the same frame.</summary>
    protected internal virtual void OnPlay() { }

    /// <summary>Called on a clip that has begun, when it ends or the timeline is stopped.</summary>
    protected internal virtual void OnPause() { }
}
