using SkiaSharp;
using static Engine.Interpolation;

namespace Engine;

/// <summary>Supplies the noise textures and shading ramps that world shaders use unless the game sets others.</summary>
static class DefaultTextures
{
    const int RampWidth = 256;

    static readonly string[] noiseUniforms = ["_GrainTex", "_GritTex", "_NoiseTex", "_ShapeTex"];

    [OutlivesRestart("they never change")] static Texture? toonRamp, linearRamp;

    // Three steps: shade, half light and full light.
    static Texture ToonRamp => toonRamp ??= CreateRamp(
        static cosine => 0.76f * SmoothStep(0.02f, 0.09f, cosine) + 0.24f * SmoothStep(0.52f, 0.60f, cosine));

    static Texture LinearRamp => linearRamp ??= CreateRamp(static normalY => normalY / 2 + 0.5f);

    /// <summary>
    /// Assigns the default noise textures and shading ramps to those sampler uniforms that are not set yet.
    /// </summary>
    public static void SetMissing(ShaderValues values)
    {
        foreach (string name in noiseUniforms)
        {
            if (!values.Has(name)) values.Set(name, PaperGrain.Texture);
        }

        if (!values.Has("_ShadingLUT")) values.Set("_ShadingLUT", ToonRamp);
        if (!values.Has("_NormalShadingLUT")) values.Set("_NormalShadingLUT", LinearRamp);
    }

    /// <summary>Bakes a function from the range -1 to 1 into the red channel of a lookup texture.</summary>
    static Texture CreateRamp(Func<float, float> function)
    {
        var row = new SKBitmap(RampWidth, 1, SKColorType.Rgba8888, SKAlphaType.Premul);
        for (int x = 0; x < RampWidth; x++)
        {
            float value = function((x + 0.5f) / RampWidth * 2 - 1);
            row.SetPixel(x, 0, (SKColor)new SKColorF(value, 0, 0));
        }
        return new(row);
    }
}
