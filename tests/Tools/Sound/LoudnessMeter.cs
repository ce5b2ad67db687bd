using Engine;

namespace Game.Tests;

/// <summary>
/// Measures how loud recordings sound, as broadcasters do (ITU-R BS.1770). All recordings are interleaved stereo.
/// </summary>
public static class LoudnessMeter
{
    const double Silence = -70;                 // in LUFS; quieter blocks do not count
    const int StepSamples = Mixer.SampleRate / 10 * 2;

    /// <summary>
    /// Returns the integrated loudness of a recording in LUFS: the average of its blocks of 0.4 s, without silence and
    /// without passages far below the rest.
    /// </summary>
    public static double Measure(ReadOnlySpan<float> samples)
    {
        const int StepsPerBlock = 4;            // a new block begins with every step
        var steps = MeasureSteps(samples);
        double[] blocks = [.. Enumerable.Range(0, Math.Max(steps.Count - StepsPerBlock + 1, 0))
            .Select(first => steps.GetRange(first, StepsPerBlock).Average())
            .Where(static power => ToLoudness(power) > Silence)];
        if (blocks.Length == 0) return Silence;

        const double RelativeGate = 10;         // in loudness units
        double gate = ToLoudness(blocks.Average()) - RelativeGate;
        return ToLoudness(blocks.Where(power => ToLoudness(power) > gate).Average());
    }

    /// <summary>Returns the loudness of the loudest tenth of a second in LUFS, which suits short sounds.</summary>
    public static double MeasureLoudest(ReadOnlySpan<float> samples) => ToLoudness(MeasureSteps(samples).Max());

    /// <summary>
    /// Returns the highest level at and between the samples, where 1 is full scale. A loudspeaker reaches it even if no
    /// sample does.
    /// </summary>
    public static float MeasureTruePeak(ReadOnlySpan<float> samples)
    {
        const int Oversampling = 4;
        float peak = 0;
        foreach (float sample in samples) peak = MathF.Max(peak, MathF.Abs(sample));

        for (int phase = 1; phase < Oversampling; phase++)
        {
            float[] kernel = CreateInterpolationKernel((float)phase / Oversampling);
            for (int i = 0; i < samples.Length - kernel.Length * 2; i++)
            {
                float sum = 0;
                for (int tap = 0; tap < kernel.Length; tap++) sum += kernel[tap] * samples[i + tap * 2];
                peak = MathF.Max(peak, MathF.Abs(sum));
            }
        }
        return peak;
    }

    /// <summary>Returns the weighted power of each tenth of a second.</summary>
    static List<double> MeasureSteps(ReadOnlySpan<float> samples)
    {
        var left = new KWeighting();
        var right = new KWeighting();
        List<double> steps = [];
        for (int start = 0; start < samples.Length; start += StepSamples)
        {
            double energy = 0;
            for (int i = start; i < Math.Min(start + StepSamples, samples.Length); i += 2)
                energy += Square(left.Process(samples[i])) + Square(right.Process(samples[i + 1]));
            steps.Add(energy / (StepSamples / 2));
        }
        return steps;
    }

    static double Square(double value) => value * value;

    static double ToLoudness(double power) => -0.691 + 10 * Math.Log10(power + 1e-20);

    /// <summary>Returns a windowed sinc that reads a signal at a fraction of the way to its next sample.</summary>
    static float[] CreateInterpolationKernel(float fraction)
    {
        const int Taps = 12;
        float[] kernel = new float[Taps];
        for (int tap = 0; tap < Taps; tap++)
        {
            float distance = tap - (Taps / 2 - 1) - fraction;
            float window = MathF.Cos(MathF.PI * distance / Taps);
            kernel[tap] = MathF.Sin(MathF.PI * distance) / (MathF.PI * distance) * window * window;
        }
        return kernel;
    }

    /// <summary>
    /// The K-weighting filter, which hears as people do: it lifts the treble and takes out the deepest bass. The
    /// coefficients are those of the standard for 48 kHz.
    /// </summary>
    sealed class KWeighting
    {
        readonly SecondOrderFilter shelf = new(
            [1.53512485958697, -2.69169618940638, 1.19839281085285], [-1.69065929318241, 0.73248077421585]);

        readonly SecondOrderFilter highPass = new([1, -2, 1], [-1.99004745483398, 0.99007225036621]);

        public double Process(double sample) => highPass.Process(shelf.Process(sample));
    }

    sealed class SecondOrderFilter(double[] feedforward, double[] feedback)
    {
        double firstState, secondState;

        public double Process(double sample)
        {
            double output = feedforward[0] * sample + firstState;
            firstState = feedforward[1] * sample - feedback[0] * output + secondState;
            secondState = feedforward[2] * sample - feedback[1] * output;
            return output;
        }
    }
}
