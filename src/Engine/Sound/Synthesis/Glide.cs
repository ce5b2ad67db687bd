namespace Engine;

/// <summary>
/// A synthesis parameter that sweeps between two values: exponentially if both are positive, which makes a change of
/// pitch sound even, and otherwise linearly.
/// </summary>
readonly record struct Glide(float From, float To)
{
    /// <summary>
    /// Returns the value of a sweeping synthesis parameter, such as a pitch, at a progress from 0 to 1.
    /// </summary>
    public float At(float progress)
    {
        if (From == To) return From;

        return From > 0 && To > 0 ? From * MathF.Pow(To / From, progress) : float.Lerp(From, To, progress);
    }
}
