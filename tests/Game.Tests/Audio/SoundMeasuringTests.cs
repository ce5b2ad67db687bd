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

    [Theory]
    [InlineData(1000, 0)]
    [InlineData(3000, 1)]
    [InlineData(7000, 0)]
    public void A_recording_is_as_shrill_as_its_share_between_2_and_5_kHz(float hertz, double expected)
    {
        float[] tone = Tone(hertz, left: 0.2f, right: 0, seconds: 1), low = Tone(500, left: 0, right: 0.2f, seconds: 1);
        Assert.Equal(expected, SpectrumMeter.MeasureShrillness(tone), 0.01);
        Assert.Equal(expected / 2, SpectrumMeter.MeasureShrillness([.. low.Zip(tone, static (a, b) => a + b)]), 0.01);
    }

    [Theory]
    [InlineData(0.2f, 0.2f, 1)]                         // the second tone comes from the same point as the first
    [InlineData(0, 0.2f, 0.707)]
    [InlineData(-0.2f, 0.2f, 0)]
    public void Left_and_right_correlate_as_far_as_they_have_the_same_sound(float left, float right, double expected)
    {
        float[] centre = Tone(300, 0.2f, 0.2f, seconds: 1), side = Tone(500, left, right, seconds: 1);
        float[] sum = [.. centre.Zip(side, static (a, b) => a + b)];
        Assert.Equal(expected, StereoMeter.MeasureCorrelation(sum), 0.01);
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

    [Fact]
    public void A_section_of_music_is_heard_as_often_as_the_share_of_it_that_was_played()
    {
        const string Tune = "tune a tempo 60 rest 5\n section A\n  t | C4 | C4 |\n section B\n  t | C4 |\n form A B+2 A";
        SoundLibrary.LoadRecipes([("x.txt", $"sound t\n tone 1 hold x1\n{Tune}")]);
        var piece = new HeardPiece(SoundLibrary.Get("a"));

        Assert.False(Hear(6, 11));
        Assert.True(Hear(18, 3));               // round the loop point, and over the opening
        Assert.False(Hear(3, 4));
        Assert.Equal([("A", 0.75), ("B+2", 0.75), ("A", 0.25)], piece.Sections);
        Assert.Equal(11, piece.Seconds);

        bool Hear(int from, int to) => piece.Hear(from * Mixer.SampleRate, to * Mixer.SampleRate);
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
