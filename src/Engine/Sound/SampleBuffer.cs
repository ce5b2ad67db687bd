namespace Engine;

/// <summary>The samples of a clip. One thread writes them in order while others already read the beginning.</summary>
public sealed class SampleBuffer
{
    const int Full = 1 << 15;                           // the sample that stands for 1
    const int Spare = 4;                                // silence to glide towards at the end, and for the rounding of positions

    readonly short[] samples;                           // left and right in turn
    volatile int written;
    volatile bool isAbandoned;

    internal SampleBuffer(int frames) => samples = new short[frames * 2 + Spare];

    public bool IsComplete => written == samples.Length - Spare;

    /// <summary>How many frames can be read.</summary>
    internal int Frames => written / 2;

    /// <summary>Adds the next samples, left and right in turn, from -1 to 1. What is too much for the clip is left out.</summary>
    public void Write(ReadOnlySpan<float> next)
    {
        if (isAbandoned) throw new OperationCanceledException();
        int start = written, count = Math.Min(next.Length, samples.Length - Spare - start);
        for (int i = 0; i < count; i++) samples[start + i] = (short)Math.Clamp(MathF.Round(next[i] * Full), short.MinValue, short.MaxValue);
        written = start + count;
    }

    internal void Abandon() => isAbandoned = true;

    /// <summary>Adds a stretch to the output, at any speed, while the volume glides.</summary>
    internal void MixInto(Span<float> output, double position, float pitch, StereoGain loudness, StereoGain step)
    {
        const float Unit = 1f / Full;
        for (int i = 0; i < output.Length; i += 2)
        {
            int at = (int)position * 2;
            float share = (float)(position - (int)position);
            loudness += step;
            output[i] += loudness.Left * Unit * (samples[at] + share * (samples[at + 2] - samples[at]));
            output[i + 1] += loudness.Right * Unit * (samples[at + 1] + share * (samples[at + 3] - samples[at + 1]));
            position += pitch;
        }
    }
}
