namespace Engine;

/// <summary>Linear volume factors for the left and right audio channels.</summary>
readonly record struct StereoGain(float Left, float Right)
{
    /// <summary>Computes the channel gains for a volume and a pan. In the centre both get the full volume.</summary>
    /// <param name="pan">From -1 (left) to 1 (right).</param>
    public static StereoGain FromPan(float volume, float pan) => new(
        volume * MathF.Sqrt(Math.Clamp(1 - pan, 0, 1)),
        volume * MathF.Sqrt(Math.Clamp(1 + pan, 0, 1)));

    public static StereoGain operator +(StereoGain a, StereoGain b) => new(a.Left + b.Left, a.Right + b.Right);
    public static StereoGain operator -(StereoGain a, StereoGain b) => new(a.Left - b.Left, a.Right - b.Right);
    public static StereoGain operator *(StereoGain a, float factor) => new(a.Left * factor, a.Right * factor);
}
