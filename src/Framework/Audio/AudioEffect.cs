using Engine;

namespace Framework;

/// <summary>
/// An asset that defines a sound effect or piece of music: its clips, its mixer group, and the volume, pan, pitch and
/// delay of each playback.
/// </summary>
public sealed class AudioEffect : Asset
{
    const float MinDelaySeconds = 0.05f;        // a pooled voice ignores delays up to this
    const float LowestPitch = 0.1f;             // at which a pooled voice still plays a sound to its end

    [RequiredInContent] public IAudioClipProvider audioClipProvider = new SingleClipProvider();
    public MixerGroup? mixerGroup;
    public float volume = 1;                    // linear factor
    public float stereoPan;                     // from -1 (left) to 1 (right)
    public float delay;                         // in seconds
    public float spatialBlend2Dto3D;            // from 0 (2D, position ignored) to 1 (3D)
    public bool onlyOnePlaybackPerFrame;        // a second playback in the same frame would only be louder
    public bool pauseWithTimescale;             // pauses while the game is paused
    public bool playsFromStart;                 // a loop begins anew each time, not where it was left
    public HapticAsset? haptic;                 // the vibration with which the sound is felt

    // Optional [min, max] ranges from which each playback draws a random value. Only PlayAtSource uses delayMinMax.
    public float[]? volumeRange, panRange, pitchRange, delayMinMax;

    long lastPlayedFrame;

    /// <summary>Returns the volume for a playback of the effect: random if it has a range, otherwise fixed.</summary>
    public float GetVolume() => PickFromRange(volumeRange, volume);

    /// <summary>
    /// Returns the seconds before a playback on the caller's own source: random if the effect has a range for it.
    /// </summary>
    public float GetDelay() => PickFromRange(delayMinMax, delay);

    /// <summary>
    /// Plays the sound effect once on a pooled audio source. Returns an empty handle if nothing is played.
    /// </summary>
    public AudioPoolContext Play() => PlayOnce(Mixer.Listener);

    /// <summary>
    /// Loops the sound effect on a pooled audio source until it is faded out through the returned handle. It goes on
    /// where it was left the last time, unless it always plays from its start.
    /// </summary>
    public AudioPoolContext PlayLooping() => PlayPooled(Mixer.Listener, loop: true);

    /// <summary>Plays the sound effect at an object's current position, or at the origin if it is missing.</summary>
    public AudioPoolContext PlayAt(SceneObject? target) => PlayOnce(target.Alive);

    /// <summary>Plays the sound effect attached to an object, so that it follows the object and ends with it.</summary>
    public void PlaySticky(SceneObject target)
    {
        if (PlayAt(target).AudioSource is { } source) target.Add(source.Object, keepWorldTransform: true);
    }

    /// <summary>Plays the sound effect panned to the horizontal position of a UI element.</summary>
    public AudioPoolContext PlayAtUITransform(UIObject element)
    {
        var context = Play();
        if (context.AudioSource is { } source && element.GetInParents<Canvas>() is { } canvas)
            source.Pan = Math.Clamp(element.Position.X / canvas.Width * 2, -1, 1);
        return context;
    }

    /// <summary>Plays the sound effect on the caller's own audio source, replacing what it was playing.</summary>
    public void PlayAtSource(Voice source, bool loop = false)
    {
        if (!TryClaimFrame() || !audioClipProvider.TryGetClip(this, out var clip)) return;

        Tween.StopAll(source);                  // a fade of the sound before would silence this one
        source.Stop();
        ApplyToSource(source, clip, loop);
        source.Play(GetDelay());
    }

    /// <summary>Fades out a playing sound over the given seconds, then returns its audio source to the pool.</summary>
    public static void FadeOutAndStop(AudioPoolContext context, float seconds)
    {
        if (!context.IsActive) return;

        if (context.AudioSource.Exists()) FadeOut(context.AudioSource, seconds);
        AudioSourcePool.ReleaseDelayed(context, seconds, usesScaledTime: false);
    }

    /// <summary>Fades out an audio source that the caller owns over the given seconds, then stops it.</summary>
    public static void FadeOutAndStop(Voice? source, float seconds)
    {
        if (source.Exists()) FadeOut(source, seconds, () => AudioSourcePool.StopSourceAndUnload(source));
    }

    /// <summary>Describes for the log which pooled audio sources are playing, and how many are idle.</summary>
    public static string GetPoolLogString() => AudioSourcePool.GetPoolLogString();

    static void FadeOut(Voice source, float seconds, Action? done = null)
    {
        Tween.StopAll(source);
        float startVolume = source.Volume;
        Tween.Run(source, seconds, progress => source.Volume = startVolume * (1 - progress), done: done);
    }

    static float PickFromRange(float[]? range, float fallback) =>
        range is [var min, var max] ? Rng.PresentationSource.NextFloat(min, max) : fallback;

    /// <summary>
    /// Marks the sound effect as played in this frame. Returns false if it already was and may play only once a frame.
    /// </summary>
    bool TryClaimFrame()
    {
        if (onlyOnePlaybackPerFrame && lastPlayedFrame == Clock.Frame) return false;

        lastPlayedFrame = Clock.Frame;
        return true;
    }

    AudioPoolContext PlayOnce(SceneObject? place) =>
        TryClaimFrame() ? PlayPooled(place, loop: false) : AudioPoolContext.Empty;

    AudioPoolContext PlayPooled(SceneObject? place, bool loop)
    {
        if (GameInitializerManaged.isQuitting) return AudioPoolContext.Empty;

        haptic?.Play();
        if (!audioClipProvider.TryGetClip(this, out var clip)) return AudioPoolContext.Empty;

        int frame = 0;
        if (loop) (clip, frame) = playsFromStart ? (MusicProgramme.Perform(clip), 0) : LoopPositions.Find(clip);

        var context = AudioSourcePool.Get();
        var source = context.AudioSource!;
        source.Object.Name = name;
        source.Object.Position = place?.Position ?? default;
        ApplyToSource(source, clip, loop);

        if (!loop)
        {
            float slowness = 1 / Math.Clamp(source.Pitch, LowestPitch, 1);
            AudioSourcePool.ReleaseDelayed(context, delay + clip.Seconds * slowness, pauseWithTimescale);
        }
        source.Play(delay > MinDelaySeconds ? delay : 0, frame);
        if (loop) MusicProgramme.Continue(this, context);
        return context;
    }

    void ApplyToSource(Voice source, SoundClip clip, bool loop)
    {
        source.Loop = loop;
        source.Clip = clip;
        source.Volume = GetVolume();
        source.Pan = PickFromRange(panRange, stereoPan);
        source.Pitch = PickFromRange(pitchRange, 1);
        source.SpatialBlend = spatialBlend2Dto3D;
        source.Group = mixerGroup;
        source.PausesWithGame = pauseWithTimescale;
    }
}
