namespace Engine;

/// <summary>An adjustable value of a mixer group, such as its volume, that is kept within a fixed range.</summary>
sealed class MixerParameter(float value, float min, float max)
{
    public float Value { get; private set; } = value;
    public float Min => min;

    /// <summary>Sets the mixer parameter, clamped to its range. NaN is ignored and returns false.</summary>
    public bool TrySet(float value)
    {
        if (float.IsNaN(value)) return false;

        Value = Math.Clamp(value, min, max);
        return true;
    }
}
