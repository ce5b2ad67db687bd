using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>Measures how the energy of a recording is spread over the frequencies.</summary>
public static class SpectrumMeter
{
    const int BlockFrames = 4096;
    const double LowestShrill = 2000, HighestShrill = 5000;         // in hertz: where the ear is most sensitive

    /// <summary>
    /// Returns the share of a recording's energy that lies between 2 and 5 kHz, from 0 to 1. What is heard often should
    /// stay below a half, or it tires the ear.
    /// </summary>
    /// <param name="samples">Interleaved stereo.</param>
    public static double MeasureShrillness(ReadOnlySpan<float> samples)
    {
        double total = 0, shrill = 0;
        var block = new Complex[BlockFrames];
        for (int start = 0; start < samples.Length; start += BlockFrames * 2)
        {
            // The channels are the two parts of one complex signal: its spectrum has the energy of both.
            Array.Clear(block);
            for (int i = start; i < Math.Min(start + BlockFrames * 2, samples.Length); i += 2)
                block[(i - start) / 2] = new(samples[i], samples[i + 1]);
            Transform(block);

            for (int i = 0; i < BlockFrames; i++)
            {
                double energy = block[i].Real * block[i].Real + block[i].Imaginary * block[i].Imaginary;
                double hertz = (double)Math.Min(i, BlockFrames - i) * Mixer.SampleRate / BlockFrames;
                total += energy;
                if (hertz is >= LowestShrill and <= HighestShrill) shrill += energy;
            }
        }
        return total == 0 ? 0 : shrill / total;
    }

    /// <summary>Replaces a signal by its spectrum (fast Fourier transform). Its length is a power of two.</summary>
    static void Transform(Span<Complex> signal)
    {
        if (signal.Length == 1) return;

        int half = signal.Length / 2;
        var parts = new Complex[signal.Length];
        for (int i = 0; i < half; i++)
        {
            parts[i] = signal[i * 2];
            parts[half + i] = signal[i * 2 + 1];
        }

        Span<Complex> even = parts.AsSpan(0, half), odd = parts.AsSpan(half);
        Transform(even);
        Transform(odd);
        for (int i = 0; i < half; i++)
        {
            var turned = odd[i] * Complex.FromPolarCoordinates(1, -Math.Tau * i / signal.Length);
            signal[i] = even[i] + turned;
            signal[half + i] = even[i] - turned;
        }
    }
}
