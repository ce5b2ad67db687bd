namespace Engine;

/// <summary>What a filter does to the pitches around its own.</summary>
enum FilterKind { Low, High, Band, Peak }

/// <summary>
/// Lets some pitches through better than others: those below, those above, a band around a pitch, or all with that band lifted.
/// </summary>
/// <param name="Width">The smaller, the wider the band.</param>
/// <param name="Lift">For a peak: decibels.</param>
readonly record struct BiquadFilter(FilterKind Kind, RecipeValue Hertz, float Width = 0.7f, float Lift = 0)
{
    const int BlockFrames = 32;             // as long the pitch of a gliding filter stands still

    public void Apply(Span<float> samples, float note, Random chance)
    {
        var hertz = Hertz.Pick(chance, note);
        float in1 = 0, in2 = 0, out1 = 0, out2 = 0;
        Weights weights = default;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i == 0 || i % BlockFrames == 0 && hertz.From != hertz.To) weights = WeightsAt(hertz.At((float)i / samples.Length));
            float next = weights.In0 * samples[i] + weights.In1 * in1 + weights.In2 * in2 - weights.Out1 * out1 - weights.Out2 * out2;
            (in2, in1, out2, out1) = (in1, samples[i], out1, next);
            samples[i] = next;
        }
    }

    /// <summary>How much the last samples, before and after the filter, count for the next one (a filter of second order).</summary>
    readonly record struct Weights(float In0, float In1, float In2, float Out1, float Out2);

    Weights WeightsAt(float hertz)
    {
        float turn = MathF.Tau * Math.Clamp(hertz, 10, Mixer.SampleRate * 0.45f) / Mixer.SampleRate;
        var (sine, cosine) = MathF.SinCos(turn);
        float spread = sine / (2 * Width), lift = MathF.Pow(10, Lift / 40);
        var (in0, in1, in2, out0, out2) = Kind switch
        {
            FilterKind.Low => ((1 - cosine) / 2, 1 - cosine, (1 - cosine) / 2, 1 + spread, 1 - spread),
            FilterKind.High => ((1 + cosine) / 2, -1 - cosine, (1 + cosine) / 2, 1 + spread, 1 - spread),
            FilterKind.Band => (spread, 0, -spread, 1 + spread, 1 - spread),
            _ => (1 + spread * lift, -2 * cosine, 1 - spread * lift, 1 + spread / lift, 1 - spread / lift),
        };
        return new(in0 / out0, in1 / out0, in2 / out0, -2 * cosine / out0, out2 / out0);
    }
}
