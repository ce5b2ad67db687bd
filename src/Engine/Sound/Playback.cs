namespace Engine;

/// <summary>One run of a clip, from its start until it ends or its voice lets go. The sound thread moves it on.</summary>
sealed class Playback(Voice voice, SoundClip clip, float delay)
{
    int framesToWait = (int)(delay * Mixer.SampleRate);
    double position;                                    // in frames of the clip
    bool hasBegun, hasRepeated;
    MixerGroup group = Mixer.Master;
    StereoGain loudness;
    volatile bool isPaused, isReleased, isOver;

    public bool IsOver => isOver || isReleased;
    public bool IsPaused { get => isPaused; set => isPaused = value; }

    /// <summary>Fades out within a moment, instead of a click, and is gone.</summary>
    public void Release() => isReleased = true;

    public void Mix(int frames)
    {
        bool isLeaving = isReleased, isStill = isLeaving || IsStill;
        if (!isOver && !(isStill && loudness == default)) MixNext(frames, isStill);
        isOver |= isLeaving;
    }

    /// <summary>Moves on without a sound.</summary>
    public void Skip(int frames)
    {
        isOver |= isReleased;
        if (isOver || IsStill) return;
        int waited = Math.Min(framesToWait, frames);
        framesToWait -= waited;
        position += (frames - waited) * voice.Pitch;
        HasEnded();
    }

    bool IsStill => isPaused || Window.IsSuspended || voice.PausesWithGame && Clock.Scale == 0;
    int End => voice.Loop ? clip.Frames : clip.Frames + clip.TailFrames;

    void MixNext(int frames, bool isStill)
    {
        int waited = Math.Min(framesToWait, frames);
        framesToWait -= waited;
        if (waited == frames) return;

        if (!isStill) group = voice.Group ?? Mixer.Master;
        var wanted = isStill ? default : voice.Loudness;
        if (!hasBegun) loudness = wanted;               // the first sound comes at once, later changes glide
        hasBegun = true;
        Read(group.Input(frames)[(waited * 2)..], (wanted - loudness) * (1f / (frames - waited)));
        loudness = wanted;
    }

    void Read(Span<float> output, StereoGain step)
    {
        float pitch = voice.Pitch;
        if (pitch <= 0 || clip.Samples is not { } samples) return;
        while (output.Length > 0 && !HasEnded())
        {
            int run = Math.Min(FramesBefore(Math.Min(End, samples.Frames)), output.Length / 2);
            if (run <= 0) return;                       // what comes next has not been made yet
            samples.MixInto(output[..(run * 2)], position, pitch, loudness, step);
            if (hasRepeated && Math.Min(FramesBefore(clip.TailFrames), run) is > 0 and var ringing)
                samples.MixInto(output[..(ringing * 2)], position + clip.Frames, pitch, loudness, step);
            output = output[(run * 2)..];
            loudness += step * run;
            position += run * (double)pitch;
        }

        int FramesBefore(int end) => (int)Math.Ceiling((end - position) / pitch);
    }

    /// <summary>At the end of its clip, a repeated sound begins again while the last one still rings.</summary>
    bool HasEnded()
    {
        if (position < End) return false;
        hasRepeated = voice.Loop;
        isOver = !voice.Loop;
        position %= clip.Frames;
        return isOver;
    }
}
