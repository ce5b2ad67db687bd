namespace Engine;

/// <summary>
/// A floating-point sample buffer in which the notes of a synthesized sound are summed, one short chunk after another.
/// Each finished chunk goes through the reverb into the clip's buffer, so the clip can play while the rest is still
/// being rendered.
/// </summary>
/// <param name="start">The sample frame of the clip at which the first chunk starts.</param>
/// <param name="firstFrame">The first sample frame to write. What is before it only leads up to it.</param>
sealed class MixdownBuffer(SampleBuffer output, Reverb? reverb, int start, int firstFrame)
{
    const int ChunkFrames = Mixer.SampleRate / 4;

    // Interleaved stereo. The last blocks of a chunk reach into the next one.
    readonly float[] samples = new float[(ChunkFrames + NoteRenderer.BlockFrames) * 2];

    /// <summary>The sample frame of the clip at which the present audio chunk starts.</summary>
    public int ChunkStart { get; private set; } = start;

    /// <summary>The sample frame of the clip at which the next audio chunk starts.</summary>
    public int ChunkEnd => ChunkStart + ChunkFrames;

    /// <summary>Adds a mono signal to the stereo mixdown.</summary>
    /// <param name="frame">
    /// The sample frame of the clip at which the signal starts. It must lie in the present chunk.
    /// </param>
    public void Add(int frame, ReadOnlySpan<float> signal, StereoGain gain)
    {
        int index = (frame - ChunkStart) * 2;
        foreach (float sample in signal)
        {
            samples[index] += sample * gain.Left;
            samples[index + 1] += sample * gain.Right;
            index += 2;
        }
    }

    /// <summary>Writes the finished audio chunk to the sound clip, and begins the next one.</summary>
    public void FlushChunk()
    {
        const int ChunkSamples = ChunkFrames * 2;
        var chunk = samples.AsSpan(0, ChunkSamples);
        reverb?.Apply(chunk);

        int leadIn = Math.Clamp(firstFrame - ChunkStart, 0, ChunkFrames);
        int end = Math.Min(output.Frames - ChunkStart, ChunkFrames);
        output.Write(chunk[(leadIn * 2)..(end * 2)]);

        samples.AsSpan(ChunkSamples).CopyTo(samples);
        samples.AsSpan(^ChunkSamples..).Clear();
        ChunkStart = ChunkEnd;
    }
}
