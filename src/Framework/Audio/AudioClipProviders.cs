using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>Chooses which sound clip to use each time a sound effect is played.</summary>
public interface IAudioClipProvider
{
    /// <param name="context">The effect that is being played, for error messages.</param>
    bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip);
}

/// <summary>
/// Gives a sound effect the same audio clip every time. Content files can write it as the clip's name.
/// </summary>
public sealed class SingleClipProvider : IAudioClipProvider
{
    public SoundClip? clip;

    public static implicit operator SingleClipProvider(string clip) => new() { clip = clip };

    public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip)
    {
        clip = this.clip;
        return clip is not null;
    }
}

/// <summary>
/// Gives a sound effect one of several audio clips at random, never the same twice in a row. Pieces of music take turns
/// instead, and one that was left goes on first. Content files can write it as a list of clip names.
/// </summary>
public sealed class RandomClipProvider : IAudioClipProvider
{
    public SoundClip?[] clips = [];

    int lastIndex = -1;

    public static implicit operator RandomClipProvider(SoundClip[] clips) => new() { clips = clips };

    public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip)
    {
        clip = null;
        if (clips.Length == 0)
        {
            Log.Error($"[RandomClip] {context} has no entries");
            return false;
        }

        lastIndex = ChooseIndex();
        clip = clips[lastIndex];
        if (clip is null && clips.Length > 1) Log.Error($"[RandomClip] {context} has null AudioClip references.");
        return clip is not null;
    }

    int ChooseIndex()
    {
        int next = (lastIndex + 1) % clips.Length;
        if (lastIndex >= 0 && clips[lastIndex] is { RestSeconds: > 0 } piece)
            return LoopPositions.IsUnfinished(piece) ? lastIndex : next;

        int index = Rng.PresentationSource.Next(clips.Length);
        return index == lastIndex ? next : index;
    }
}

/// <summary>
/// Chooses a sound effect's audio clip from the first entry in a list whose condition is true.
/// </summary>
public sealed class ConditionalPriorityClipProvider : IAudioClipProvider
{
    public ConditionalClipProvider[] clips = [];

    public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip)
    {
        clip = null;
        if (clips.Length == 0) Log.Error($"[RandomClip] {context} has no entries");

        var match = Array.Find(clips, static entry => entry.conditional.Evaluate());
        return match is not null && match.AudioClipProvider.TryGetClip(context, out clip);
    }

    /// <summary>
    /// One alternative of a sound effect: a provider of audio clips and the condition for using it.
    /// </summary>
    public sealed class ConditionalClipProvider
    {
        public IAudioClipProvider AudioClipProvider = new SingleClipProvider();
        public Conditional conditional = new();
    }
}
