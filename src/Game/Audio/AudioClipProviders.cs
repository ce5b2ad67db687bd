using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Chooses the clip each time an effect is played.</summary>
public interface IAudioClipProvider
{
    /// <param name="context">Who asks, for messages.</param>
    bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip);
}

/// <summary>Always the same one. In content its name is enough.</summary>
public sealed class SingleClipProvider : IAudioClipProvider
{
    public SoundClip? clip;

    public static implicit operator SingleClipProvider(string clip) => new() { clip = clip };

    public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip) => (clip = this.clip) is not null;
}

/// <summary>Another one each time. In content a list of names is enough.</summary>
public sealed class RandomClipProvider : IAudioClipProvider
{
    public SoundClip?[] clips = [];
    int last = -1;

    public static implicit operator RandomClipProvider(SoundClip[] clips) => new() { clips = clips };

    public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip)
    {
        clip = null;
        if (clips.Length == 0)
        {
            Log.Error($"[RandomClip] {context} has no entries");
            return false;
        }
        int next = Rng.Int(0, clips.Length);
        if (next == last) next = (next + 1) % clips.Length;
        last = next;
        clip = clips[next];
        if (clip is null && clips.Length > 1) Log.Error($"[RandomClip] {context} has null AudioClip references.");
        return clip is not null;
    }
}

/// <summary>The first whose condition holds.</summary>
public sealed class ConditionalPriorityClipProvider : IAudioClipProvider
{
    public sealed class ConditionalClipProvider
    {
        public IAudioClipProvider AudioClipProvider = new SingleClipProvider();
        public Conditional conditional = new();
    }

    public ConditionalClipProvider[] clips = [];

    public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip)
    {
        clip = null;
        if (clips.Length == 0) Log.Error($"[RandomClip] {context} has no entries");
        return Array.Find(clips, static entry => entry.conditional.Evaluate())?.AudioClipProvider.TryGetClip(context, out clip) ?? false;
    }
}
