namespace Engine;

/// <summary>The decay time and level of the reverb on a sound.</summary>
/// <param name="DecaySeconds">The time in which the reverb decays by 60 dB (RT60).</param>
/// <param name="WetLevel">The gain of the reverb that is added to the dry signal.</param>
sealed record ReverbSettings(float DecaySeconds, float WetLevel);

/// <summary>
/// A stereo reverb, built as a feedback delay network: eight damped delay lines of different lengths feed one another
/// through a Householder matrix. Two all-pass filters before them spread each echo, so that none can be told from the
/// next.
/// </summary>
sealed class Reverb(ReverbSettings settings)
{
    const float Damping = 0.35f;                // from 0 to 1: how much treble each round trip loses
    const float HighPassCoefficient = 0.03f;    // a cutoff of about 230 Hz: lower reverb would only boom

    // In sample frames. The lengths are coprime so that the echoes do not coincide. They were found by a search for
    // resonances that miss the notes of the scale: a note that meets one rings up to 5 decibels louder than the next.
    static readonly int[] delayLengths = [1459, 1549, 1847, 1999, 2203, 2311, 2647, 2837];

    readonly AllPassFilter[] diffusersLeft = [new(137), new(199)], diffusersRight = [new(151), new(223)];
    readonly float[][] delayLines = [.. delayLengths.Select(length => new float[length])];
    readonly float[] feedbackGains = [.. delayLengths.Select(length => GetFeedbackGain(length, settings))];
    readonly float[] dampedOutputs = new float[delayLengths.Length];
    readonly int[] positions = new int[delayLengths.Length];
    float bassLeft, bassRight;

    /// <summary>Adds reverb to interleaved stereo samples in place. Each call continues the previous one.</summary>
    public void Apply(Span<float> samples)
    {
        for (int i = 0; i < samples.Length; i += 2)
        {
            var (wetLeft, wetRight) = ProcessFrame(samples[i], samples[i + 1]);

            // Subtracting a low-passed copy is a high-pass filter.
            bassLeft += HighPassCoefficient * (wetLeft - bassLeft);
            bassRight += HighPassCoefficient * (wetRight - bassRight);
            samples[i] += (wetLeft - bassLeft) * settings.WetLevel;
            samples[i + 1] += (wetRight - bassRight) * settings.WetLevel;
        }
    }

    /// <summary>Returns the gain per round trip at which a delay line loses 60 dB in the reverb's decay time.</summary>
    static float GetFeedbackGain(int delayFrames, ReverbSettings settings) =>
        MathF.Pow(0.001f, delayFrames / (settings.DecaySeconds * Mixer.SampleRate));

    (float Left, float Right) ProcessFrame(float inputLeft, float inputRight)
    {
        foreach (var diffuser in diffusersLeft) inputLeft = diffuser.Process(inputLeft);
        foreach (var diffuser in diffusersRight) inputRight = diffuser.Process(inputRight);

        // Even delay lines belong to the left channel, odd ones to the right.
        float sum = 0, wetLeft = 0, wetRight = 0;
        for (int i = 0; i < delayLengths.Length; i++)
        {
            float delayed = delayLines[i][positions[i]] * feedbackGains[i];
            dampedOutputs[i] += (1 - Damping) * (delayed - dampedOutputs[i]);

            sum += dampedOutputs[i];
            if (i % 2 == 0) wetLeft += dampedOutputs[i];
            else wetRight += dampedOutputs[i];
        }

        float crossFeed = sum * 2 / delayLengths.Length;
        for (int i = 0; i < delayLengths.Length; i++)
        {
            float input = i % 2 == 0 ? inputLeft : inputRight;
            delayLines[i][positions[i]] = input + dampedOutputs[i] - crossFeed;

            positions[i]++;
            if (positions[i] == delayLengths[i]) positions[i] = 0;
        }
        return (wetLeft, wetRight);
    }

    /// <summary>
    /// A Schroeder all-pass filter: repeats a signal in quick succession, and keeps the loudness of every frequency.
    /// </summary>
    /// <param name="delayFrames">The time between two repetitions in sample frames.</param>
    sealed class AllPassFilter(int delayFrames)
    {
        const float Feedback = 0.65f;

        readonly float[] delayLine = new float[delayFrames];
        int position;

        public float Process(float input)
        {
            float delayed = delayLine[position];
            float stored = input + delayed * Feedback;
            delayLine[position] = stored;

            position++;
            if (position == delayFrames) position = 0;
            return delayed - stored * Feedback;
        }
    }
}
