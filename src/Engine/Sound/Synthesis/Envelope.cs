namespace Engine;

/// <summary>A note's volume envelope, with an attack at its start and a release at its end.</summary>
/// <param name="Frames">The length of the note in sample frames, with the release.</param>
/// <param name="IsEqualPowerRelease">
/// True for a cosine release, which crossfades evenly with the attack of a following note; false for a cubic decay.
/// </param>
readonly record struct Envelope(int Frames, int AttackFrames, int ReleaseFrames, bool IsEqualPowerRelease)
{
    /// <summary>Applies part of the volume envelope in place to a block of a mono signal.</summary>
    /// <param name="startFrame">The sample frame of the note at which the block starts.</param>
    public void Apply(Span<float> block, int startFrame)
    {
        for (int i = 0; i < block.Length && startFrame + i < AttackFrames; i++)
            block[i] *= MathF.Sin(MathF.PI / 2 * (startFrame + i) / AttackFrames);

        int releaseStart = Frames - ReleaseFrames - startFrame;
        for (int i = Math.Max(releaseStart, 0); i < block.Length; i++)
        {
            float progress = (float)(i - releaseStart + 1) / ReleaseFrames;
            float remaining = 1 - progress;
            block[i] *= IsEqualPowerRelease ? MathF.Cos(MathF.PI / 2 * progress) : remaining * remaining * remaining;
        }
    }
}
