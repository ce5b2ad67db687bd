namespace Engine;

/// <summary>A volume envelope with an attack at the start of a signal and a release at its end.</summary>
/// <param name="IsEqualPowerRelease">
/// True for a cosine release, which crossfades evenly with the attack of a following note; false for a cubic decay.
/// </param>
readonly record struct Envelope(int AttackFrames, int ReleaseFrames, bool IsEqualPowerRelease)
{
    /// <summary>Applies the envelope in place to a mono signal, which is at least as long as the release.</summary>
    public void Apply(Span<float> samples)
    {
        for (int i = 0; i < AttackFrames && i < samples.Length; i++)
            samples[i] *= MathF.Sin(MathF.PI / 2 * i / AttackFrames);

        var release = samples[^ReleaseFrames..];
        for (int i = 0; i < release.Length; i++)
        {
            float progress = (float)(i + 1) / release.Length;
            float remaining = 1 - progress;
            release[i] *= IsEqualPowerRelease ? MathF.Cos(MathF.PI / 2 * progress) : remaining * remaining * remaining;
        }
    }
}
