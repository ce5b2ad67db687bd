namespace Engine;

/// <summary>
/// A slot of the mixer, which plays one sound at a time and is then reused. It holds the sound's play position and
/// gain. The main thread starts and stops sounds, and the audio thread advances them.
/// </summary>
sealed class Playback
{
    // Null while the slot is free. Set last when a sound starts, and cleared last when it ends, because this hands all
    // other fields to the other thread.
    volatile Voice? owner;

    volatile SoundClip clip = null!;
    volatile SoundClip? nextClip;               // the audio thread takes it when the clip has ended
    int delayFrames;
    double position;                            // in sample frames of the clip
    bool hasStarted, hasLooped, hasEnded;
    MixerGroup group = Mixer.Master;
    StereoGain gain;
    volatile bool isPaused, isReleased;

    /// <summary>How far into its clip the sound is, in sample frames.</summary>
    public int ClipFrame => (int)position;

    public SoundClip Clip => clip;

    /// <summary>The clip that follows when music has ended and rested, or null until it has been chosen.</summary>
    public SoundClip? NextClip { get => nextClip; set => nextClip = value; }

    /// <summary>The audio source whose sound the slot plays, or null while the slot is free.</summary>
    public Voice? Owner => owner;

    public bool IsPaused { get => isPaused; set => isPaused = value; }

    /// <summary>Starts a sound in this mixer slot, which must be free.</summary>
    /// <param name="delay">Seconds of silence before the clip starts.</param>
    /// <param name="frame">The sample frame of the clip at which it starts.</param>
    public void Start(Voice voice, SoundClip clip, float delay, int frame)
    {
        this.clip = clip;
        nextClip = null;
        delayFrames = Mixer.ToFrames(delay);
        position = frame;
        hasStarted = frame > 0;                 // in the middle of its waveform it would click, so it fades in
        hasLooped = hasEnded = false;
        isPaused = isReleased = false;
        gain = default;
        owner = voice;
    }

    /// <summary>Stops the sound with a fade-out over the mixer's next block of samples, which avoids a click.</summary>
    public void Release() => isReleased = true;

    /// <summary>Adds the sound's next block of samples to its mixer group. Runs on the audio thread.</summary>
    public void Mix(int frames)
    {
        if (owner is not { } voice) return;

        bool wasReleased = isReleased;          // read once: the main thread may set it during this block
        bool isFadingOut = wasReleased || IsSuspended(voice);
        bool hasFadedOut = isFadingOut && gain == default;
        if (!hasFadedOut) MixBlock(voice, frames, isFadingOut);
        if (wasReleased || hasEnded) owner = null;
    }

    /// <summary>
    /// Advances the sound's play position by a number of sample frames without mixing any audio. If the sound is mixed
    /// later, it fades in, because it would click in the middle of its waveform.
    /// </summary>
    public void Skip(int frames)
    {
        if (owner is not { } voice) return;

        if (!isReleased && !IsSuspended(voice))
        {
            int silentFrames = ConsumeDelay(frames);
            position += (frames - silentFrames) * voice.Pitch;
            hasStarted = position > 0;
            gain = default;
            LoopOrEnd(voice);
            hasLooped = false;                  // the tail may not be rendered yet when the sound is mixed again
        }
        if (isReleased || hasEnded) owner = null;
    }

    /// <summary>
    /// Returns whether a sound is on hold: it is paused, the window is suspended, or it pauses with the game and game
    /// time has stopped.
    /// </summary>
    bool IsSuspended(Voice voice) => isPaused || Window.IsSuspended || (voice.PausesWithGame && Clock.Scale == 0);

    /// <summary>
    /// Counts down the delay before a sound starts, and returns how many of the given sample frames stay silent.
    /// </summary>
    int ConsumeDelay(int frames)
    {
        int silentFrames = Math.Min(delayFrames, frames);
        delayFrames -= silentFrames;
        return silentFrames;
    }

    void MixBlock(Voice voice, int frames, bool isFadingOut)
    {
        int silentFrames = ConsumeDelay(frames);
        if (silentFrames == frames) return;

        if (!isFadingOut) group = voice.Group ?? Mixer.Master;
        var targetGain = isFadingOut ? default : voice.Gain;

        // The first block starts at full gain to keep the attack sharp; later changes ramp across a block.
        if (!hasStarted) gain = targetGain;
        hasStarted = true;

        var gainStep = (targetGain - gain) * (1f / (frames - silentFrames));
        bool isRendered = MixClipInto(voice, group.GetInput(frames)[(silentFrames * 2)..], gainStep);
        bool willFadeIn = !isRendered && position > 0;
        gain = willFadeIn ? default : targetGain;
    }

    /// <summary>
    /// Adds the clip's samples from the play position on. Returns false if the worker thread has not rendered enough.
    /// </summary>
    bool MixClipInto(Voice voice, Span<float> output, StereoGain gainStep)
    {
        float pitch = voice.Pitch;
        if (pitch <= 0) return true;
        if (clip.Samples is not { } samples) return false;

        while (output.Length > 0)
        {
            LoopOrEnd(voice);
            if (hasEnded || delayFrames > 0) return true;

            int playableFrames = OutputFramesUntil(Math.Min(GetEndFrame(voice), samples.GetPlayableEnd(position)));
            int frames = Math.Min(playableFrames, output.Length / 2);
            if (frames <= 0) return false;
            samples.MixInto(output[..(frames * 2)], position, pitch, gain, gainStep);

            // The tail of the previous repetition overlaps the start of this one.
            int tailFrames = hasLooped ? Math.Min(OutputFramesUntil(clip.TailFrames), frames) : 0;
            if (tailFrames > 0)
                samples.MixInto(output[..(tailFrames * 2)], position + clip.Frames, pitch, gain, gainStep);

            output = output[(frames * 2)..];
            gain += gainStep * frames;
            position += frames * (double)pitch;
        }
        return true;

        int OutputFramesUntil(int clipFrame) => (int)Math.Ceiling((clipFrame - position) / pitch);
    }

    /// <summary>
    /// At the end of the clip, wraps a looping sound to the start and ends any other. Music that rests waits there for
    /// the clip that follows.
    /// </summary>
    void LoopOrEnd(Voice voice)
    {
        if (position < GetEndFrame(voice)) return;

        if (IsFollowedByRest(voice))
        {
            if (nextClip is { } next) GoOnWith(next);
            return;
        }

        hasLooped = voice.Loop;
        hasEnded = !voice.Loop;
        position %= clip.Frames;
    }

    void GoOnWith(SoundClip next)
    {
        delayFrames = Mixer.ToFrames(clip.RestSeconds);
        position = 0;
        hasStarted = false;
        clip = next;
        nextClip = null;                        // cleared last: whoever sees that sees the new clip as well
    }

    int GetEndFrame(Voice voice) =>
        voice.Loop && !IsFollowedByRest(voice) ? clip.Frames : clip.Frames + clip.TailFrames;

    bool IsFollowedByRest(Voice voice) => voice.Loop && clip.RestSeconds > 0;
}
