namespace Engine;

/// <summary>The frequency response of a biquad filter.</summary>
enum FilterKind { LowPass, HighPass, BandPass, Peak }

/// <summary>A biquad (second-order IIR) audio filter whose frequency can sweep over the length of a signal.</summary>
/// <param name="Frequency">The cutoff or centre frequency in hertz.</param>
/// <param name="Q">The quality factor: the higher, the narrower the band.</param>
/// <param name="GainDecibels">The boost of a peak filter; unused by the other kinds.</param>
readonly record struct BiquadFilter(FilterKind Kind, RecipeValue Frequency, float Q = 0.7f, float GainDecibels = 0)
{
    const int SweepStepFrames = 32;             // a sweeping filter recomputes its coefficients this often

    /// <summary>Filters a mono signal in place.</summary>
    /// <param name="notePitch">The played note in hertz, for a filter frequency that is a multiple of it.</param>
    public void Apply(Span<float> samples, float notePitch, Random random)
    {
        var frequency = Frequency.Pick(random, notePitch);
        bool isSweeping = frequency.From != frequency.To;

        // Direct form I: x1 and x2 are the last two inputs, y1 and y2 the last two outputs.
        float x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        Coefficients c = default;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i == 0 || (isSweeping && i % SweepStepFrames == 0))
                c = ComputeCoefficients(frequency.At((float)i / samples.Length));

            float x0 = samples[i];
            float y0 = c.B0 * x0 + c.B1 * x1 + c.B2 * x2 - c.A1 * y1 - c.A2 * y2;
            samples[i] = y0;

            (x1, x2) = (x0, x1);
            (y1, y2) = (y0, y1);
        }
    }

    Coefficients ComputeCoefficients(float hertz)
    {
        float omega = MathF.Tau * Math.Clamp(hertz, 10, Mixer.SampleRate * 0.45f) / Mixer.SampleRate;
        var (sin, cos) = MathF.SinCos(omega);
        float alpha = sin / (2 * Q);
        float gain = MathF.Pow(10, GainDecibels / 40);

        var (b0, b1, b2, a0, a2) = Kind switch
        {
            FilterKind.LowPass => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, 1 - alpha),
            FilterKind.HighPass => ((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, 1 - alpha),
            FilterKind.BandPass => (alpha, 0, -alpha, 1 + alpha, 1 - alpha),
            _ => (1 + alpha * gain, -2 * cos, 1 - alpha * gain, 1 + alpha / gain, 1 - alpha / gain),
        };
        float a1 = -2 * cos;
        return new(b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0);
    }

    /// <summary>Biquad coefficients, normalized to a0 = 1: B weighs the inputs and A the earlier outputs.</summary>
    readonly record struct Coefficients(float B0, float B1, float B2, float A1, float A2);
}
