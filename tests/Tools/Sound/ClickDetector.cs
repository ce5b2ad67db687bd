using Engine;

namespace Game.Tests;

/// <summary>
/// Finds clicks in recordings: jumps of the waveform that are far steeper than everything shortly before and after
/// them. The attack of a drum is steep as well, but so is what follows it.
/// </summary>
public static class ClickDetector
{
    const int WindowFrames = Mixer.SampleRate / 60;         // on each side; longer than the period of a low note
    const int ClickFrames = 2;                              // by which playback at another pitch can stretch a jump
    const float SmallestJump = 0.002f;                      // quieter ones cannot be heard
    const float Prominence = 3;

    /// <summary>Returns the times of all clicks in a recording, in seconds.</summary>
    /// <param name="samples">Interleaved stereo.</param>
    public static List<float> Find(ReadOnlySpan<float> samples)
    {
        List<float> clicks = [];
        for (int i = WindowFrames + 1; i < samples.Length / 2 - WindowFrames; i++)
        {
            if (!IsClick(samples, i, channel: 0) && !IsClick(samples, i, channel: 1)) continue;

            clicks.Add((float)i / Mixer.SampleRate);
            i += WindowFrames;
        }
        return clicks;
    }

    static bool IsClick(ReadOnlySpan<float> samples, int frame, int channel)
    {
        float jump = GetStep(samples, frame, channel);
        if (jump < SmallestJump) return false;

        float limit = jump / Prominence;
        for (int distance = ClickFrames + 1; distance <= WindowFrames; distance++)
        {
            if (GetStep(samples, frame - distance, channel) > limit) return false;
            if (GetStep(samples, frame + distance, channel) > limit) return false;
        }
        return true;
    }

    /// <summary>Returns how far the waveform moves from the frame before to the given one.</summary>
    static float GetStep(ReadOnlySpan<float> samples, int frame, int channel) =>
        MathF.Abs(samples[frame * 2 + channel] - samples[(frame - 1) * 2 + channel]);
}
