using System.Numerics;

namespace Engine;

/// <summary>Applies a lighting mood (the colours of an hour, season and weather) to the global shader values.</summary>
public static class MoodLighting
{
    /// <summary>The global shader values of the world while something else is rendered.</summary>
    static readonly ShaderValues worldValues = [];

    static readonly string[] worldOnlyValues =
        ["_VignetteStrength", "_RainFactor", "_GlobalSkyFactor", "_GlobalGroundFactor"];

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
        SetUniforms(from, to, blend);
        PaintPalette.SetBlend(from.Paints, to.Paints, blend);
    }

    /// <summary>
    /// Renders something in the light of this mood, with still ink outlines, in the colours of the palette that no
    /// paint has overridden, and without the rain, snow and leaves of the world. Then restores the light of the world.
    /// </summary>
    public static void ApplyDuring(this Mood mood, Action render)
    {
        worldValues.ReplaceWith(ShaderValues.Global);
        try
        {
            SetUniforms(mood, mood, 0);
            PaintPalette.SetTemporarily(mood.Paints);
            ShaderValues.Global.Set("_Jitter", Vector2.Zero);
            foreach (string name in worldOnlyValues) ShaderValues.Global.Set(name, 0);
            render();
        }
        finally
        {
            ShaderValues.Global.CopyFrom(worldValues);
        }
    }

    static void SetUniforms(Mood from, Mood to, float blend)
    {
        foreach (var (name, value) in from.Values)
        {
            bool isUniform = name[0] == '_';
            if (isUniform) SetBlended(name, value, to.Values.GetValueOrDefault(name, value), blend);
        }
    }

    static void SetBlended(string name, float[] from, float[] to, float blend)
    {
        Span<float> blended = stackalloc float[Math.Max(4, from.Length)];
        blended[3] = 1;                         // the colours of a mood have no alpha
        for (int i = 0; i < from.Length; i++) blended[i] = float.Lerp(from[i], to[i], blend);
        ShaderValues.Global.Set(name, blended);
    }
}
