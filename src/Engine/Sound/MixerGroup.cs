namespace Engine;

/// <summary>
/// A bus of the audio mixer: sums its voices and child groups, and applies one volume and one low-pass filter to them.
/// </summary>
public sealed class MixerGroup(string name)
{
    /// <summary>The highest low-pass cutoff in hertz. It is above human hearing and bypasses the filter.</summary>
    internal const float MaxCutoff = 22_000;

    readonly float[] input = new float[Mixer.BlockFrames * 2];
    volatile MixerGroup[] children = [];        // copy-on-write, because the audio thread reads it without a lock
    LowPassFilter leftFilter, rightFilter;
    float gain = 1;

    internal static string[] ParameterNames => [nameof(Volume), nameof(Cutoff)];

    public string Name => name;

    /// <summary>The audio mixer group's volume in decibels. The minimum means silence.</summary>
    internal MixerParameter Volume { get; } = new(0, min: -80, max: 20);

    /// <summary>The cutoff frequency of the audio mixer group's low-pass filter, in hertz.</summary>
    internal MixerParameter Cutoff { get; } = new(MaxCutoff, min: 10, max: MaxCutoff);

    public static implicit operator MixerGroup(string name) => Mixer.GetGroup(name);

    /// <summary>
    /// Returns the mixer group's interleaved stereo input buffer, to which playing sounds add their next samples.
    /// </summary>
    internal Span<float> GetInput(int frames) => input.AsSpan(0, frames * 2);

    internal void AddChild(MixerGroup child) => children = [.. children, child];

    internal MixerParameter? FindParameter(ReadOnlySpan<char> parameter) => parameter switch
    {
        nameof(Volume) => Volume,
        nameof(Cutoff) => Cutoff,
        _ => null,
    };

    /// <summary>
    /// Adds one block of this mixer group and its child groups to the output, with filter and volume applied, and
    /// clears their inputs. Runs on the audio thread.
    /// </summary>
    internal void MixInto(Span<float> output)
    {
        var samples = input.AsSpan(0, output.Length);
        foreach (var child in children) child.MixInto(samples);
        if (Cutoff.Value < MaxCutoff) ApplyLowPass(samples);

        // The gain ramps across the block, because a sudden change would click.
        float targetGain = Volume.Value <= Volume.Min ? 0 : MathF.Pow(10, Volume.Value / 20);
        float gainStep = (targetGain - gain) / (samples.Length / 2);
        for (int i = 0; i < samples.Length; i += 2)
        {
            gain += gainStep;
            output[i] += samples[i] * gain;
            output[i + 1] += samples[i + 1] * gain;
        }

        gain = targetGain;
        samples.Clear();
    }

    void ApplyLowPass(Span<float> samples)
    {
        float coefficient = 1 - MathF.Exp(-MathF.Tau * Cutoff.Value / Mixer.SampleRate);
        for (int i = 0; i < samples.Length; i += 2)
        {
            samples[i] = leftFilter.Process(samples[i], coefficient);
            samples[i + 1] = rightFilter.Process(samples[i + 1], coefficient);
        }
    }

    /// <summary>A low-pass filter for one audio channel, made of two one-pole stages in series.</summary>
    struct LowPassFilter
    {
        const float DenormalGuard = 1e-20f;     // keeps decaying values from becoming denormals, which are slow

        float firstStage, secondStage;

        public float Process(float sample, float coefficient)
        {
            firstStage += coefficient * (sample - firstStage) + DenormalGuard;
            secondStage += coefficient * (firstStage - secondStage);
            return secondStage;
        }
    }
}
