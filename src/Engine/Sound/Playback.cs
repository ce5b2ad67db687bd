namespace Engine;

/// <summary>
/// The play position and gain of one sound clip that is being played, from its start until it ends or is stopped. The
/// audio thread advances it.
/// </summary>
/// <param name="delay">Seconds of silence before the clip starts.</param>
sealed class Playback(Voice voice, SoundClip clip, float delay)
{
    int delayFrames = Mixer.ToFrames(delay);
    double position;                            // in sample frames of the clip
    bool hasStarted, hasLooped;
    MixerGroup group = Mixer.Master;
    StereoGain gain;
    volatile bool isPaused, isReleased, isFinished;

    /// <summary>Whether the sound has played to the end of its clip or has been stopped.</summary>
    public bool IsFinished => isFinished || isReleased;

    public bool IsPaused { get => isPaused; set => isPaused = value; }

    /// <summary>
    /// Whether the sound is on hold: it is paused, the window is suspended, or it pauses with the game and game time
    /// has stopped.
    /// </summary>
    bool IsSuspended => isPaused || Window.IsSuspended || (voice.PausesWithGame && Clock.Scale == 0);

    int EndFrame => voice.Loop ? clip.Frames : clip.Frames + clip.TailFrames;

    /// <summary>Stops the sound with a fade-out over the mixer's next block of samples, which avoids a click.</summary>
    public void Release() => isReleased = true;

    /// <summary>Adds the playback's next block of samples to its mixer group. Runs on the audio thread.</summary>
    public void Mix(int frames)
    {
        bool wasReleased = isReleased;          // read once: the main thread may set it during this block
        bool isFadingOut = wasReleased || IsSuspended;
        bool hasFadedOut = isFadingOut && gain == default;
        if (!isFinished && !hasFadedOut) MixBlock(frames, isFadingOut);
        isFinished |= wasReleased;
    }

    /// <summary>Advances the sound's play position by a number of sample frames without mixing any audio.</summary>
    public void Skip(int frames)
    {
        isFinished |= isReleased;
        if (isFinished || IsSuspended) return;

        int silentFrames = ConsumeDelay(frames);
        position += (frames - silentFrames) * voice.Pitch;
        LoopOrFinish();
    }

    /// <summary>
    /// Counts down the delay before a sound starts, and returns how many of the given sample frames stay silent.
    /// </summary>
    int ConsumeDelay(int frames)
    {
        int silentFrames = Math.Min(delayFrames, frames);
        delayFrames -= silentFrames;
        return silentFrames;
    }

    void MixBlock(int frames, bool isFadingOut)
    {
        int silentFrames = ConsumeDelay(frames);
        if (silentFrames == frames) return;

        if (!isFadingOut) group = voice.Group ?? Mixer.Master;
        var targetGain = isFadingOut ? default : voice.Gain;

        // The first block starts at full gain to keep the attack sharp; later changes ramp across a block.
        if (!hasStarted) gain = targetGain;
        hasStarted = true;

        var gainStep = (targetGain - gain) * (1f / (frames - silentFrames));
        MixClipInto(group.GetInput(frames)[(silentFrames * 2)..], gainStep);
        gain = targetGain;
    }

    void MixClipInto(Span<float> output, StereoGain gainStep)
    {
        float pitch = voice.Pitch;
        if (pitch <= 0 || clip.Samples is not { } samples) return;

        while (output.Length > 0)
        {
            LoopOrFinish();
            if (isFinished) return;

            int frames = Math.Min(OutputFramesUntil(Math.Min(EndFrame, samples.AvailableFrames)), output.Length / 2);
            if (frames <= 0) return;            // the worker thread has not rendered this far yet
            samples.MixInto(output[..(frames * 2)], position, pitch, gain, gainStep);

            // The tail of the previous repetition overlaps the start of this one.
            int tailFrames = hasLooped ? Math.Min(OutputFramesUntil(clip.TailFrames), frames) : 0;
            if (tailFrames > 0)
                samples.MixInto(output[..(tailFrames * 2)], position + clip.Frames, pitch, gain, gainStep);

            output = output[(frames * 2)..];
            gain += gainStep * frames;
            position += frames * (double)pitch;
        }

        int OutputFramesUntil(int clipFrame) => (int)Math.Ceiling((clipFrame - position) / pitch);
    }

    /// <summary>At the end of the clip, wraps a looping playback to the start and finishes any other.</summary>
    void LoopOrFinish()
    {
        if (position < EndFrame) return;

        hasLooped = voice.Loop;
        isFinished = !voice.Loop;
        position %= clip.Frames;
    }
}
