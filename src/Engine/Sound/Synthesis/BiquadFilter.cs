namespace Engine;

/// <summary>The frequency response of a biquad filter.</summary>
enum FilterKind { LowPass, HighPass, BandPass, Peak }

/// <summary>The definition of an audio filter in a layer of a synthesized sound.</summary>
/// <param name="Frequency">The cutoff or centre frequency in hertz.</param>
/// <param name="Q">The quality factor: the higher, the narrower the band.</param>
/// <param name="GainDecibels">The boost of a peak filter; unused by the other kinds.</param>
readonly record struct FilterSettings(FilterKind Kind, RecipeValue Frequency, float Q = 0.7f, float GainDecibels = 0);

/// <summary>
/// A biquad (second-order IIR) audio filter for one note. Its frequency can sweep over the length of the note.
/// </summary>
/// <param name="frequency">The cutoff or centre frequency in hertz.</param>
/// <param name="frames">The length of the note in sample frames.</param>
sealed class BiquadFilter(FilterSettings settings, Glide frequency, int frames)
{
    const int SweepStepFrames = 32;             // a sweeping filter recomputes its coefficients this often

    Coefficients coefficients;
    float x1, x2, y1, y2;                       // the last two inputs and outputs (direct form I)
    int filteredFrames;

    /// <summary>Filters the next block of the note's mono signal in place.</summary>
    public void Apply(Span<float> block)
    {
        bool isSweeping = frequency.From != frequency.To;
        var c = coefficients;
        foreach (ref float sample in block)
        {
            if (filteredFrames == 0 || (isSweeping && filteredFrames % SweepStepFrames == 0))
                c = ComputeCoefficients(frequency.At((float)filteredFrames / frames));

            float x0 = sample;
            float y0 = c.B0 * x0 + c.B1 * x1 + c.B2 * x2 - c.A1 * y1 - c.A2 * y2;
            sample = y0;

            (x1, x2) = (x0, x1);
            (y1, y2) = (y0, y1);
            filteredFrames++;
        }
        coefficients = c;
    }

    Coefficients ComputeCoefficients(float hertz)
    {
        float omega = MathF.Tau * Math.Clamp(hertz, 10, Mixer.SampleRate * 0.45f) / Mixer.SampleRate;
        var (sin, cos) = MathF.SinCos(omega);
        float alpha = sin / (2 * settings.Q);
        float gain = MathF.Pow(10, settings.GainDecibels / 40);

        var (b0, b1, b2, a0, a2) = settings.Kind switch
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
