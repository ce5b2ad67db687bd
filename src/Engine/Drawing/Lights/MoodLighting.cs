namespace Engine;

/// <summary>Shows the world in a mood: its values reach every shader that knows their names.</summary>
public static class MoodLighting
{
    public static void Apply(this Mood mood) => ApplyBlend(mood, mood, 0);

    /// <summary>Shows the world on its way from one mood to another: the share runs from 0 to 1.</summary>
    public static void ApplyBlend(Mood from, Mood to, float share)
    {
        foreach (var (name, value) in from.Values)
            if (name[0] == '_') ShowValue(name, value, to.Values.GetValueOrDefault(name, value), share);
        PaintPalette.SetBlend(from.Paints, to.Paints, share);
    }

    static void ShowValue(string name, float[] from, float[] to, float share)
    {
        Span<float> mixed = stackalloc float[Math.Max(4, from.Length)];
        mixed[3] = 1;                           // colours have no alpha here
        for (int i = 0; i < from.Length; i++) mixed[i] = float.Lerp(from[i], to[i], share);
        ShaderValues.Global.Set(name, mixed);
    }
}
