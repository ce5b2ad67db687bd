using Engine;

namespace Game;

/// <summary>A sound as the game uses it: where its clip comes from, how it is played, and what is different each time.</summary>
public sealed class AudioEffect : Asset
{
    const float ShortestDelay = 0.05f;

    public IAudioClipProvider audioClipProvider = new SingleClipProvider();
    public MixerGroup? mixerGroup;
    public float volume = 1, stereoPan, delay;          // the delay in seconds
    public float spatialBlend2Dto3D;                    // 0: the same from everywhere; 1: heard from its place
    public bool onlyOnePlaybackPerFrame;                // the second one at once would only be louder
    public bool pauseWithTimescale;                     // stands still while the game is paused

    // Where a range is given, each playback draws its own value from it. Only a voice of one's own draws its delay.
    public float[]? volumeRange, panRange, pitchRange, delayMinMax;

    long lastFrame;

    public float GetVolume() => Draw(volumeRange, volume);

    public AudioPoolContext Play() => IsNewInFrame() ? Start(loop: false) : AudioPoolContext.Empty;

    /// <summary>Goes on until somebody fades it out.</summary>
    public AudioPoolContext PlayLooping() => Start(loop: true);

    /// <summary>Heard from where the target is now.</summary>
    public AudioPoolContext PlayAt(SceneObject? target)
    {
        var context = Play();
        if (context.AudioSource is { } source) source.Object.Position = target.Alive?.Position ?? default;
        return context;
    }

    /// <summary>Stays with the target, and ends with it.</summary>
    public void PlaySticky(SceneObject target)
    {
        if (PlayAt(target).AudioSource is { } source) target.Add(source.Object, keepPlace: true);
    }

    /// <summary>Heard from where the element stands on the screen.</summary>
    public void PlayAtUITransform(UIObject element)
    {
        if (Play().AudioSource is { } source && element.GetInParents<Canvas>() is { } canvas)
            source.Pan = Math.Clamp(element.Position.X / canvas.Width * 2, -1, 1);
    }

    /// <summary>On a voice of the caller's, instead of what it played before.</summary>
    public void PlayAtSource(Voice source, bool loop = false)
    {
        if (!IsNewInFrame() || !audioClipProvider.TryGetClip(this, out var clip)) return;
        source.Stop();
        Apply(source, clip, loop);
        source.Play(Draw(delayMinMax, delay));
    }

    public static void FadeOutAndStop(AudioPoolContext context, float seconds)
    {
        if (!context.IsActive) return;
        if (context.AudioSource.Exists()) FadeOut(context.AudioSource, seconds);
        AudioSourcePool.ReleaseDelayed(context, seconds, inGameTime: false);
    }

    public static void FadeOutAndStop(Voice? source, float seconds)
    {
        if (source.Exists()) FadeOut(source, seconds, () => AudioSourcePool.StopSourceAndUnload(source));
    }

    static void FadeOut(Voice source, float seconds, Action? done = null)
    {
        Tween.StopAll(source);
        float start = source.Volume;
        Tween.Run(source, seconds, share => source.Volume = start * (1 - share), done: done);
    }

    static float Draw(float[]? range, float otherwise) => range is [var from, var to] ? Rng.Float(from, to) : otherwise;

    /// <summary>Counts as played from here on, even if there is nothing to play.</summary>
    bool IsNewInFrame()
    {
        if (onlyOnePlaybackPerFrame && lastFrame == Clock.Frame) return false;
        lastFrame = Clock.Frame;
        return true;
    }

    AudioPoolContext Start(bool loop)
    {
        if (GameInitializerManaged.isQuitting || !audioClipProvider.TryGetClip(this, out var clip)) return AudioPoolContext.Empty;
        var context = AudioSourcePool.Get();
        var source = context.AudioSource!;
        source.Object.Name = name;
        Apply(source, clip, loop);
        if (!loop) AudioSourcePool.ReleaseDelayed(context, delay + clip.Seconds, pauseWithTimescale);
        source.Play(delay > ShortestDelay ? delay : 0);
        return context;
    }

    void Apply(Voice source, SoundClip clip, bool loop)
    {
        source.Loop = loop;
        source.Clip = clip;
        source.Volume = GetVolume();
        source.Pan = Draw(panRange, stereoPan);
        source.Pitch = Draw(pitchRange, 1);
        source.SpatialBlend = spatialBlend2Dto3D;
        source.Group = mixerGroup;
        source.PausesWithGame = pauseWithTimescale;
    }
}
