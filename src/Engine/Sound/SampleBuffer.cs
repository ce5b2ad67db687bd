using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The sample buffer of a sound clip: 16-bit PCM, interleaved stereo. One worker thread fills it while the audio thread
/// already reads the part that is written. Writing can begin in the middle, and then ends with the samples before it.
/// </summary>
public sealed unsafe class SampleBuffer : IDisposable
{
    const int FullScale = 1 << 15;              // the 16-bit value that stands for 1.0
    const int PaddingSamples = 4;               // silence after the end, for interpolation and rounded positions

    readonly Memory memory;
    volatile int writtenSamples;                // counted from the first frame

    /// <summary>Allocates a sample buffer.</summary>
    /// <param name="firstFrame">The sample frame at which writing begins, because it is needed first.</param>
    internal SampleBuffer(int frames, int firstFrame)
    {
        Frames = frames;
        FirstFrame = firstFrame;
        memory = new(Capacity + PaddingSamples);
        memory.Samples[^PaddingSamples..].Clear();
    }

    /// <summary>Whether all samples of the clip have been written.</summary>
    public bool IsComplete => writtenSamples == Capacity;

    internal int FirstFrame { get; }

    /// <summary>The number of sample frames in the whole buffer.</summary>
    internal int Frames { get; }

    int Capacity => Frames * 2;

    /// <summary>
    /// Appends interleaved stereo samples, clamped to -1..1. What follows the buffer's last sample becomes its first.
    /// Samples that do not fit are dropped.
    /// </summary>
    /// <exception cref="OperationCanceledException">The clip has been unloaded.</exception>
    public void Write(ReadOnlySpan<float> source)
    {
        if (!memory.TryHold()) throw new OperationCanceledException();

        Append(source, memory.Samples);
        memory.DangerousRelease();
    }

    /// <summary>
    /// Frees the samples as soon as no thread uses them. This also cancels their rendering: the worker thread's next
    /// write throws.
    /// </summary>
    public void Dispose() => memory.Dispose();

    /// <summary>
    /// Returns the sample frame up to which the clip can be played from a position on. If the position itself has not
    /// been written yet, the result is not above it.
    /// </summary>
    internal int GetPlayableEnd(double position)
    {
        int end = FirstFrame + writtenSamples / 2;
        return position >= FirstFrame ? Math.Min(end, Frames) : end - Frames;
    }

    /// <summary>
    /// Resamples part of the audio buffer by linear interpolation and adds it to a stereo output. Adds nothing if the
    /// samples have been freed.
    /// </summary>
    /// <param name="position">The sample frame to start at; may be fractional.</param>
    /// <param name="pitch">Playback speed, in frames of the buffer per frame of the output.</param>
    /// <param name="gainStep">Added to the gain for each output frame.</param>
    internal void MixInto(Span<float> output, double position, float pitch, StereoGain gain, StereoGain gainStep)
    {
        if (!memory.TryHold()) return;

        const float ToFloat = 1f / FullScale;
        var samples = memory.Samples;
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
        memory.DangerousRelease();
    }

    void Append(ReadOnlySpan<float> source, Span<short> samples)
    {
        int written = writtenSamples;
        int count = Math.Min(source.Length, Capacity - written);
        int index = (FirstFrame * 2 + written) % Capacity;
        foreach (float sample in source[..count])
        {
            samples[index] = (short)Math.Clamp(MathF.Round(sample * FullScale), short.MinValue, short.MaxValue);
            if (++index == Capacity) index = 0;
        }

        written += count;
        if (written < Capacity) samples.Slice(index, 2).Clear();       // interpolation reads one frame ahead
        writtenSamples = written;
    }

    /// <summary>
    /// The memory of the samples. It lies outside the managed heap, because a piece of music takes some 30 MB, which
    /// would stay there until the next full garbage collection.
    /// </summary>
    /// <param name="count">The number of samples. They are not cleared, which would take 10 ms for music.</param>
    sealed class Memory(int count) : SafeHandle((nint)NativeMemory.Alloc((nuint)count, sizeof(short)), ownsHandle: true)
    {
        public override bool IsInvalid => handle == 0;
        public Span<short> Samples => new((void*)handle, count);

        /// <summary>
        /// Keeps the memory from being freed until it is released. Returns false if it has been freed already.
        /// </summary>
        public bool TryHold()
        {
            bool isHeld = false;
            try
            {
                DangerousAddRef(ref isHeld);
            }
            catch (ObjectDisposedException)
            {
                // Another thread has just freed it.
            }
            return isHeld;
        }

        protected override bool ReleaseHandle()
        {
            NativeMemory.Free((void*)handle);
            return true;
        }
    }
}
