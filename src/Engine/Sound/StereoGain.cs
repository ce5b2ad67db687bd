namespace Engine;

/// <summary>How loud something is for each ear.</summary>
readonly record struct StereoGain(float Left, float Right)
{
    /// <param name="pan">From -1, left, to 1, right; in the middle both ears hear all of it.</param>
    public static StereoGain At(float volume, float pan) =>
        new(volume * MathF.Sqrt(Math.Clamp(1 - pan, 0, 1)), volume * MathF.Sqrt(Math.Clamp(1 + pan, 0, 1)));

    public static StereoGain operator +(StereoGain a, StereoGain b) => new(a.Left + b.Left, a.Right + b.Right);
    public static StereoGain operator -(StereoGain a, StereoGain b) => new(a.Left - b.Left, a.Right - b.Right);
    public static StereoGain operator *(StereoGain a, float factor) => new(a.Left * factor, a.Right * factor);
}
