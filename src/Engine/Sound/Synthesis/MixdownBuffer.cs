namespace Engine;

/// <summary>
/// Where the parts of a sound are laid over one another. What can no longer change goes on to the clip, so that it can be
/// heard while the rest is being made.
/// </summary>
sealed class MixdownBuffer(SampleBuffer clip, Echoes? echoes)
{
    const int StepFrames = Mixer.SampleRate / 4;

    float[] samples = new float[Mixer.SampleRate];            // left and right in turn
    int start;                                          // the frame that the samples begin with

    /// <param name="frame">Not before what is finished.</param>
    public void Add(int frame, ReadOnlySpan<float> part, StereoGain loudness)
    {
        int at = (frame - start) * 2, end = at + part.Length * 2;
        if (end > samples.Length) Array.Resize(ref samples, Math.Max(end, samples.Length * 2));
        foreach (float sample in part)
        {
            samples[at++] += sample * loudness.Left;
            samples[at++] += sample * loudness.Right;
        }
    }

    /// <summary>Nothing will be added before this frame.</summary>
    public void FinishBefore(int frame)
    {
        while (frame - start >= StepFrames) Finish(StepFrames);
    }

    public void FinishAll()
    {
        while (!clip.IsComplete) Finish(StepFrames);
    }

    void Finish(int frames)
    {
        var next = samples.AsSpan(0, frames * 2);
        echoes?.AddTo(next);
        clip.Write(next);
        samples.AsSpan(frames * 2).CopyTo(samples);
        samples.AsSpan(^(frames * 2)..).Clear();
        start += frames;
    }
}
