namespace Engine;

/// <summary>The walls around a sound.</summary>
/// <param name="Seconds">How long a clap can be heard.</param>
/// <param name="Share">How much of the room there is beside the sound itself.</param>
sealed record Room(float Seconds, float Share);

/// <summary>
/// What the walls throw back. Eight echoes of different lengths feed one another, each time a little weaker and duller, until
/// single ones can no longer be told apart.
/// </summary>
sealed class Echoes(Room room)
{
    static readonly int[] lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];       // frames; no two have a common divisor

    readonly float[][] echoes = [.. lengths.Select(length => new float[length])];
    readonly float[] keep = [.. lengths.Select(length => MathF.Pow(0.001f, length / (room.Seconds * Mixer.SampleRate)))];
    readonly float[] dulled = new float[lengths.Length];
    readonly int[] at = new int[lengths.Length];
    float lowLeft, lowRight;

    /// <summary>Left and right in turn; comes after what it was given before.</summary>
    public void AddTo(Span<float> samples)
    {
        const float Lowest = 0.03f;         // about 230 hertz: what is lower would only boom
        for (int i = 0; i < samples.Length; i += 2)
        {
            var (left, right) = Next(samples[i], samples[i + 1]);
            lowLeft += Lowest * (left - lowLeft);
            lowRight += Lowest * (right - lowRight);
            samples[i] += (left - lowLeft) * room.Share;
            samples[i + 1] += (right - lowRight) * room.Share;
        }
    }

    (float Left, float Right) Next(float left, float right)
    {
        const float Dullness = 0.35f;
        float sum = 0, outLeft = 0, outRight = 0;
        for (int i = 0; i < lengths.Length; i++)
        {
            dulled[i] += (1 - Dullness) * (echoes[i][at[i]] * keep[i] - dulled[i]);
            sum += dulled[i];
            if (i % 2 == 0) outLeft += dulled[i]; else outRight += dulled[i];
        }
        for (int i = 0; i < lengths.Length; i++)
        {
            echoes[i][at[i]] = (i % 2 == 0 ? left : right) + dulled[i] - sum * 2 / lengths.Length;
            if (++at[i] == lengths[i]) at[i] = 0;
        }
        return (outLeft, outRight);
    }
}
