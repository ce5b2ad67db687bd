namespace Engine;

/// <summary>A band-limited wavetable oscillator for sustained tones such as reeds and pipes.</summary>
/// <param name="harmonics">The relative amplitude of each harmonic, starting with the fundamental.</param>
sealed class WavetableOscillator(float[] harmonics) : SignalSource
{
    const int TableSize = 2048;
    const int FramesPerPitchUpdate = 16;
    const int SawtoothHarmonics = 40;
    const float MaxFrequency = 16_000;          // in hertz; higher harmonics are left out, to avoid aliasing

    readonly float[]?[] tablesByHarmonicCount = new float[]?[harmonics.Length + 1];

    public static WavetableOscillator CreateSawtooth() =>
        new([.. Enumerable.Range(1, SawtoothHarmonics).Select(n => 1f / n)]);

    public override Signal Begin(PitchCurve pitch, Random random)
    {
        float highestPitch = MathF.Max(pitch.At(0), pitch.At(pitch.Frames));
        int harmonicCount = Math.Clamp((int)(MaxFrequency / highestPitch), 1, harmonics.Length);
        return new Tone(GetTable(harmonicCount), pitch);
    }

    float[] GetTable(int harmonicCount) => tablesByHarmonicCount[harmonicCount] ??= BuildTable(harmonicCount);

    /// <summary>
    /// Builds an oscillator's wavetable: one cycle with a peak of 1, plus an extra sample for interpolation.
    /// </summary>
    float[] BuildTable(int harmonicCount)
    {
        float[] table = new float[TableSize + 1];
        for (int n = 1; n <= harmonicCount; n++)
        {
            for (int i = 0; i <= TableSize; i++)
                table[i] += harmonics[n - 1] * MathF.Sin(MathF.Tau * n * i / TableSize);
        }

        float peak = table.Max(MathF.Abs);
        for (int i = 0; i <= TableSize; i++) table[i] /= peak;
        return table;
    }

    /// <summary>The signal of one note, which reads one wavetable at the speed of its pitch.</summary>
    sealed class Tone(float[] table, PitchCurve pitch) : Signal
    {
        float phase, phaseStep;
        int renderedFrames;

        public override void AddNextBlock(Span<float> block)
        {
            foreach (ref float sample in block)
            {
                if (renderedFrames % FramesPerPitchUpdate == 0)
                    phaseStep = pitch.At(renderedFrames) * TableSize / Mixer.SampleRate;

                int index = (int)phase;
                sample += float.Lerp(table[index], table[index + 1], phase - index);

                phase += phaseStep;
                if (phase >= TableSize) phase %= TableSize;
                renderedFrames++;
            }
        }
    }
}
