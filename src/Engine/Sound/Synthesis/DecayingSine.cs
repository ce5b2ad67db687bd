using System.Numerics;

namespace Engine;

/// <summary>
/// A sine wave that decays exponentially. Most of the time of sound synthesis is spent here, so it rotates a SIMD
/// vector of phasors instead of computing a sine for each sample.
/// </summary>
/// <param name="ratio">The frequency as a multiple of the note's pitch.</param>
/// <param name="decaySeconds">The time to decay by 60 dB.</param>
struct DecayingSine(float ratio, float amplitude, float decaySeconds)
{
    const float InaudibleAmplitude = 0.0001f;
    const int VectorsPerPitchUpdate = 16;       // divides the length of a block

    readonly float decayPerVector = MathF.Pow(0.001f, Vector<float>.Count / (decaySeconds * Mixer.SampleRate));
    Vector<float> sin = Vector<float>.Zero, cos = Vector<float>.One;
    float radiansPerFrame = 0;
    float rotationSin = 0, rotationCos = 1;     // of one vector's length

    /// <summary>Adds the next block of the sine wave to a signal.</summary>
    /// <param name="startFrame">The sample frame of the note at which the block starts.</param>
    public void AddNextBlock(Span<Vector<float>> vectors, in PitchCurve pitch, int startFrame)
    {
        for (int i = 0; i < vectors.Length && amplitude > InaudibleAmplitude; i += VectorsPerPitchUpdate)
        {
            SetPitch(pitch.At(startFrame + i * Vector<float>.Count));
            AddAtSteadyPitch(vectors[i..Math.Min(i + VectorsPerPitchUpdate, vectors.Length)]);
        }
    }

    /// <summary>Sets the sine wave's frequency from the note's pitch, and continues from its present phase.</summary>
    void SetPitch(float hertz)
    {
        float newRadiansPerFrame = hertz * ratio * MathF.Tau / Mixer.SampleRate;
        if (newRadiansPerFrame == radiansPerFrame) return;

        radiansPerFrame = newRadiansPerFrame;
        var phase = new Vector<float>(MathF.Atan2(sin[0], cos[0]));
        (sin, cos) = Vector.SinCos(phase + Vector<float>.Indices * radiansPerFrame);
        (rotationSin, rotationCos) = MathF.SinCos(radiansPerFrame * Vector<float>.Count);
    }

    void AddAtSteadyPitch(Span<Vector<float>> vectors)
    {
        // Local copies stay in registers.
        var (s, c, level) = (sin, cos, amplitude);
        var (stepSin, stepCos, decay) = (rotationSin, rotationCos, decayPerVector);
        foreach (ref var vector in vectors)
        {
            vector += level * s;
            (s, c) = (s * stepCos + c * stepSin, c * stepCos - s * stepSin);
            level *= decay;
        }
        (sin, cos, amplitude) = (s, c, level);
    }
}
