namespace Engine;

/// <summary>Applies a lighting mood (the colours of an hour, season and weather) to the global shader values.</summary>
public static class MoodLighting
{
    /// <summary>
    /// Sets the global shader values and the world's colour palette from one lighting mood (the preset for a time of
    /// day, season and weather).
    /// </summary>
    public static void Apply(this Mood mood) => ApplyBlend(mood, mood, 0);

    /// <summary>
    /// Sets the global shader values and the world's colour palette to a blend, from 0 to 1, of two lighting moods
    /// (presets for a time of day, season and weather).
    /// </summary>
    public static void ApplyBlend(Mood from, Mood to, float blend)
    {
        foreach (var (name, value) in from.Values)
        {
            bool isUniform = name[0] == '_';
            if (isUniform) SetBlended(name, value, to.Values.GetValueOrDefault(name, value), blend);
        }

        PaintPalette.SetBlend(from.Paints, to.Paints, blend);
    }

    static void SetBlended(string name, float[] from, float[] to, float blend)
    {
        Span<float> blended = stackalloc float[Math.Max(4, from.Length)];
        blended[3] = 1;                         // the colours of a mood have no alpha
        for (int i = 0; i < from.Length; i++) blended[i] = float.Lerp(from[i], to[i], blend);
        ShaderValues.Global.Set(name, blended);
    }
}
