namespace Engine;

/// <summary>
/// A floating-point sample buffer in which the layers of a synthesized sound are summed. Finished stretches go through
/// the reverb into the clip's buffer, so the clip can play while the rest is still being rendered.
/// </summary>
sealed class MixdownBuffer(SampleBuffer output, Reverb? reverb)
{
    const int ChunkFrames = Mixer.SampleRate / 4;

    float[] samples = new float[Mixer.SampleRate];          // interleaved stereo
    int startFrame;                                         // the frame of the clip that samples[0] belongs to

    /// <summary>Adds a mono signal to the stereo mixdown.</summary>
    /// <param name="frame">The frame of the clip at which the signal starts. Must not have been flushed yet.</param>
    public void Add(int frame, ReadOnlySpan<float> signal, StereoGain gain)
    {
        int index = (frame - startFrame) * 2;
        int end = index + signal.Length * 2;
        if (end > samples.Length) Array.Resize(ref samples, Math.Max(end, samples.Length * 2));

        foreach (float sample in signal)
        {
            samples[index] += sample * gain.Left;
            samples[index + 1] += sample * gain.Right;
            index += 2;
        }
    }

    /// <summary>
    /// Writes the complete chunks of mixed audio that lie before the given sample frame to the sound clip.
    /// </summary>
    public void FlushBefore(int frame)
    {
        while (frame - startFrame >= ChunkFrames) FlushChunk();
    }

    /// <summary>Writes the rest of the mixdown and its reverb tail to the clip, until the clip is full.</summary>
    public void FlushAll()
    {
        while (!output.IsComplete) FlushChunk();
    }

    void FlushChunk()
    {
        const int ChunkSamples = ChunkFrames * 2;
        var chunk = samples.AsSpan(0, ChunkSamples);
        reverb?.Apply(chunk);
        output.Write(chunk);

        samples.AsSpan(ChunkSamples).CopyTo(samples);
        samples.AsSpan(^ChunkSamples..).Clear();
        startFrame += ChunkFrames;
    }
}
