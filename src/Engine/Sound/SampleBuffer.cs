namespace Engine;

/// <summary>
/// The sample buffer of a sound clip: 16-bit PCM, interleaved stereo. One worker thread appends to it while the audio
/// thread already reads the part that is written.
/// </summary>
public sealed class SampleBuffer
{
    const int FullScale = 1 << 15;              // the 16-bit value that stands for 1.0
    const int PaddingSamples = 4;               // silence after the end, for interpolation and rounded positions

    readonly short[] samples;
    volatile int writtenSamples;
    volatile bool isCancelled;

    /// <summary>
    /// Allocates a sample buffer. Its memory is not cleared, which would take 10 ms for a piece of music.
    /// </summary>
    internal SampleBuffer(int frames)
    {
        samples = GC.AllocateUninitializedArray<short>(frames * 2 + PaddingSamples);
        samples.AsSpan(^PaddingSamples..).Clear();
    }

    /// <summary>Whether all samples of the clip have been written.</summary>
    public bool IsComplete => writtenSamples == Capacity;

    /// <summary>The number of audio sample frames written to the buffer so far, which can be played.</summary>
    internal int AvailableFrames => writtenSamples / 2;

    int Capacity => samples.Length - PaddingSamples;

    /// <summary>Appends interleaved stereo samples, clamped to -1..1. Samples that do not fit are dropped.</summary>
    /// <exception cref="OperationCanceledException">The clip has been unloaded.</exception>
    public void Write(ReadOnlySpan<float> source)
    {
        if (isCancelled) throw new OperationCanceledException();

        int start = writtenSamples;
        int count = Math.Min(source.Length, Capacity - start);
        for (int i = 0; i < count; i++)
            samples[start + i] = (short)Math.Clamp(MathF.Round(source[i] * FullScale), short.MinValue, short.MaxValue);

        samples.AsSpan(start + count, 2).Clear();       // interpolation reads one frame ahead
        writtenSamples = start + count;
    }

    /// <summary>
    /// Cancels the rendering of a sound clip: the worker thread's next write to the sample buffer throws.
    /// </summary>
    internal void Cancel() => isCancelled = true;

    /// <summary>Resamples part of the audio buffer by linear interpolation and adds it to a stereo output.</summary>
    /// <param name="position">The sample frame to start at; may be fractional.</param>
    /// <param name="pitch">Playback speed, in frames of the buffer per frame of the output.</param>
    /// <param name="gainStep">Added to the gain for each output frame.</param>
    internal void MixInto(Span<float> output, double position, float pitch, StereoGain gain, StereoGain gainStep)
    {
        const float ToFloat = 1f / FullScale;
        for (int i = 0; i < output.Length; i += 2)
        {
            int index = (int)position * 2;
            float fraction = (float)(position - (int)position);
            float left = samples[index] + fraction * (samples[index + 2] - samples[index]);
            float right = samples[index + 1] + fraction * (samples[index + 3] - samples[index + 1]);

            gain += gainStep;
            output[i] += gain.Left * ToFloat * left;
            output[i + 1] += gain.Right * ToFloat * right;
            position += pitch;
        }
    }
}
