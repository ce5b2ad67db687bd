using SkiaSharp;

namespace Engine;

/// <summary>The textures that the shaders of the world paint with, unless they are given others.</summary>
static class DefaultTextures
{
    const int TableWidth = 256;

    static readonly string[] grains = ["_GrainTex", "_GritTex", "_NoiseTex", "_ShapeTex"];

    [OutlivesRestart("it never changes")] static Texture? steps, slope;

    public static void SetMissing(ShaderValues values)
    {
        foreach (string name in grains)
            if (!values.Has(name)) values.Set(name, PaperGrain.Texture);
        if (!values.Has("_ShadingLUT"))         // shade, half light, full light
            values.Set("_ShadingLUT", steps ??= Table(static facing => 0.76f * Step(0.02f, 0.09f, facing) + 0.24f * Step(0.52f, 0.60f, facing)));
        if (!values.Has("_NormalShadingLUT")) values.Set("_NormalShadingLUT", slope ??= Table(static up => up / 2 + 0.5f));
    }

    /// <param name="grey">From 0 to 1, for all from -1 to 1.</param>
    static Texture Table(Func<float, float> grey)
    {
        var row = new SKBitmap(TableWidth, 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        for (int x = 0; x < TableWidth; x++) row.SetPixel(x, 0, (SKColor)new SKColorF(grey((x + 0.5f) / TableWidth * 2 - 1), 0, 0));
        return new(row);
    }

    static float Step(float from, float to, float x) => Math.Clamp((x - from) / (to - from), 0, 1) is var share ? share * share * (3 - 2 * share) : 0;
}
