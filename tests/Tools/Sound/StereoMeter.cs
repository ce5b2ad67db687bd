namespace Game.Tests;

/// <summary>Measures how wide recordings sound.</summary>
public static class StereoMeter
{
    /// <summary>
    /// Returns how much the two channels of a recording are alike (their correlation): 1 if all of it comes from the
    /// same point, 0 if left and right have nothing in common.
    /// </summary>
    /// <param name="samples">Interleaved stereo.</param>
    public static double MeasureCorrelation(ReadOnlySpan<float> samples)
    {
        double left = 0, right = 0, common = 0;
        for (int i = 0; i < samples.Length; i += 2)
        {
            left += samples[i] * samples[i];
            right += samples[i + 1] * samples[i + 1];
            common += samples[i] * samples[i + 1];
        }
        return left * right == 0 ? 1 : common / Math.Sqrt(left * right);
    }
}
