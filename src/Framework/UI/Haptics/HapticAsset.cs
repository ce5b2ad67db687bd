using Engine;

namespace Framework;

/// <summary>
/// An asset that is a short vibration of the gamepad, or of the phone. It gives the strength of the strong and of the
/// weak motor for every step of 1/24 of a second.
/// </summary>
public sealed class HapticAsset : Asset
{
    /// <summary>The strengths of the strong motor, which is felt as a thump.</summary>
    public FixedEntryCurve coarse = new();

    /// <summary>The strengths of the weak motor, which is felt as a buzz.</summary>
    public FixedEntryCurve fine = new();

    /// <summary>The seconds of real time after a start in which the vibration cannot be started again.</summary>
    public float mandatoryCoolDown = 0.05f;

    /// <summary>Whether the vibration repeats until it is stopped.</summary>
    public bool loops;

    /// <summary>Whether every start is written to the log.</summary>
    public bool log;

    double lastInvoked = double.NegativeInfinity;

    /// <summary>The seconds for which the vibration is felt, or after which it repeats.</summary>
    public float estimatedDuration => LongestLength * HapticPlayer.TimeStep;

    int LongestLength => Math.Max(coarse.Length, fine.Length);

    /// <summary>Starts the vibration, unless it has only just been started.</summary>
    public void Play()
    {
        if (Clock.UnscaledTime < lastInvoked + mandatoryCoolDown) return;

        lastInvoked = Clock.UnscaledTime;
        HapticPlayer.Instance?.Play(this);
        if (log) Log.Message($"Playing {name}");
    }

    public void Stop() => HapticPlayer.Instance?.Stop(this);

    /// <summary>Returns whether the vibration is over when it reaches a step.</summary>
    public bool IsComplete(int step) => !loops && step >= LongestLength;

    /// <summary>Adds the vibration's strengths at a step to those of others.</summary>
    public void ApplyTo(ref HapticBuffer buffer, int step)
    {
        if (loops && LongestLength > 0) step %= LongestLength;
        buffer.coarseStrength += coarse.GetStrength(step);
        buffer.fineStrength += fine.GetStrength(step);
    }
}

/// <summary>The strength of one motor over time.</summary>
public sealed class FixedEntryCurve
{
    /// <summary>The strength at each step, from 0 to 255.</summary>
    public int[] samples = [];

    /// <summary>The index of the last sample that counts for the length, or null for the last of all.</summary>
    public int? lastIndexWithValue;

    public int Length => Math.Min(samples.Length, (lastIndexWithValue ?? samples.Length) + 1);

    public static implicit operator FixedEntryCurve(int[] samples) => new() { samples = samples };

    /// <summary>Returns the strength at a step, from 0 to 1. It is 0 after the last sample.</summary>
    public float GetStrength(int step) => step < samples.Length ? samples[step] / (float)byte.MaxValue : 0;
}

/// <summary>The strengths of the two motors of a device, as the sum of all vibrations that play.</summary>
public struct HapticBuffer
{
    public float coarseStrength, fineStrength;
}
