using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the tools that judge recorded sound, with signals whose measures are known.</summary>
public class SoundMeasuringTests
{
    // A full-scale tone of 997 Hz on one channel measures -3.01 by the standard's definition.
    [Theory]
    [InlineData(997, 1, 0, -3.01)]
    [InlineData(997, 0.1f, 0, -23.01)]
    [InlineData(997, 0.1f, 0.1f, -20)]
    [InlineData(50, 0.1f, 0, -27.6)]                    // bass counts less
    public void Loudness_follows_the_broadcasters_standard(float hertz, float left, float right, double expected)
    {
        float[] tone = Tone(hertz, left, right, seconds: 5);
        Assert.Equal(expected, LoudnessMeter.Measure(tone), 0.15);

        float[] withSilence = [.. tone, .. new float[tone.Length]];
        Assert.Equal(expected, LoudnessMeter.Measure(withSilence), 0.5);
    }

    [Fact]
    public void The_true_peak_lies_between_the_samples()
    {
        // At a quarter of the sample rate and this phase, every sample is at 0.707 of the wave's height.
        float[] samples = [.. Enumerable.Range(0, 9600).Select(static i => MathF.Sin(MathF.PI * (i / 2 * 2 + 1) / 4))];
        Assert.Equal(0.707f, samples.Max(), 0.01f);
        Assert.Equal(1, LoudnessMeter.MeasureTruePeak(samples.AsSpan()[2000..^2000]), 0.03f);
    }

    [Fact]
    public void A_jump_in_the_waveform_is_a_click_but_a_sharp_attack_is_not()
    {
        float[] steady = Tone(300, 0.3f, 0.3f, seconds: 1);
        float[] cut = [.. steady];
        Array.Clear(cut, 48_080, cut.Length - 48_080);   // ends at the top of the wave
        Assert.Equal(48_080 / 2 / 48_000f, Assert.Single(ClickDetector.Find(cut)), 0.001f);

        float[] attack = [.. new float[9600], .. steady];
        Assert.Empty(ClickDetector.Find(steady));
        Assert.Empty(ClickDetector.Find(attack));
    }

    static float[] Tone(float hertz, float left, float right, int seconds)
    {
        float[] samples = new float[seconds * Mixer.SampleRate * 2];
        for (int i = 0; i < samples.Length; i++)
        {
            double phase = Math.Tau * hertz * (i / 2) / Mixer.SampleRate;
            samples[i] = (i % 2 == 0 ? left : right) * (float)Math.Sin(phase);
        }
        return samples;
    }
}
