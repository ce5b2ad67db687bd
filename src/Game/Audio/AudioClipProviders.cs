using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Chooses the sound clip each time a sound effect is played.</summary>
public interface IAudioClipProvider
{
    /// <param name="context">The effect that is being played, for error messages.</param>
    bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip);
}

/// <summary>A clip provider that always returns the same sound. Content can write it as the sound's name.</summary>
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
/// A clip provider that picks one of several sounds at random, never the same twice in a row. Content can write it as a
/// list of sound names.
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

        int index = Rng.Int(0, clips.Length);
        if (index == lastIndex) index = (index + 1) % clips.Length;
        lastIndex = index;

        clip = clips[index];
        if (clip is null && clips.Length > 1) Log.Error($"[RandomClip] {context} has null AudioClip references.");
        return clip is not null;
    }
}

/// <summary>A clip provider that takes the sound from the first of its entries whose condition is true.</summary>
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

    /// <summary>A sound clip provider together with the condition under which it is used.</summary>
    public sealed class ConditionalClipProvider
    {
        public IAudioClipProvider AudioClipProvider = new SingleClipProvider();
        public Conditional conditional = new();
    }
}
