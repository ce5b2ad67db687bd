using System.Numerics;
using Engine;

namespace Game;

/// <summary>What all shaders of the world are told, by the names that they know. Whoever depends on night or snow hears of them here.</summary>
public static class ShaderManager
{
    const float TIME_STEP = 0.01f;

    static readonly ShaderValues values = ShaderValues.Global;
    static float _previousRoundedTime = -1;

    public static event Action? onNightFactorChanged, onSnowFactorChanged;

    /// <summary>How often in a second the hand draws its lines anew.</summary>
    public static int shaderEffectFPS { get; set; } = 3;

    /// <summary>How differently it draws them each time.</summary>
    public static float GlobalJitterStrength { get; set; } = 1;

    /// <summary>How much of the light of the hour falls on signs that stand in the world.</summary>
    public static float uiTintStrength { get; set; } = 0.4f;

    /// <summary>What full light falls on white paper.</summary>
    public static Colour ambientTint
    {
        get => values.GetColour("_AmbientTint");
        set
        {
            values.Set("_AmbientTint", value);
            values.Set("_AmbientTintUI", Colour.Lerp(Colour.White, value, Math.Clamp(uiTintStrength, 0, 1)));
        }
    }

    public static Colour zenithColor { get => values.GetColour("_ZenithColor"); set => values.Set("_ZenithColor", value); }
    public static Colour ambientLight { get => values.GetColour("_AmbientLight"); set => values.Set("_AmbientLight", value); }
    public static Colour bottomColor { get => values.GetColour("_BottomColor"); set => values.Set("_BottomColor", value); }
    public static Colour ShadowTop { get => values.GetColour("_ShadowColorTop"); set => values.Set("_ShadowColorTop", value); }
    public static Colour ShadowBottom { get => values.GetColour("_ShadowColorBottom"); set => values.Set("_ShadowColorBottom", value); }
    public static float starFactor { get => values.GetFloat("_StarFactor"); set => values.Set("_StarFactor", value); }
    public static float windScale { get => values.GetFloat("_WindScale"); set => values.Set("_WindScale", value); }
    public static float windSpeed { get => values.GetFloat("_WindSpeed"); set => values.Set("_WindSpeed", value); }
    public static float WeatherDensity { get => values.GetFloat("_WeatherDensity"); set => values.Set("_WeatherDensity", value); }
    public static float WeatherSpeed { get => values.GetFloat("_WeatherSpeed"); set => values.Set("_WeatherSpeed", value); }
    public static float rainFactor => values.GetFloat("_RainFactor");

    public static Vector3 windDirection
    {
        get;
        set => values.Set("_WindDirection", (field = value.Length() > 1e-5f ? Vector3.Normalize(value) : default) * windStrength);
    } = Vector3.Normalize(new(1, 0, 1));

    /// <summary>1 is a light wind.</summary>
    public static float windStrength { get; set => values.Set("_WindDirection", windDirection * (field = value)); } = 1;

    /// <summary>How far lamps are lit, from 0 to 1.</summary>
    public static float nightFactor
    {
        get;
        set
        {
            bool isNew = !value.IsNearly(field);
            values.Set("_NightFactor", field = value);
            if (isNew) onNightFactorChanged.InvokeSafely(nameof(ShaderManager));
        }
    }

    /// <summary>How much snow there is, from 0 to 1.</summary>
    public static float snowFactor
    {
        get;
        set
        {
            bool isNew = !value.IsNearly(field);
            values.Set("_SnowFactor", field = Math.Clamp(value, 0, 1));
            if (isNew) onSnowFactorChanged.InvokeSafely(nameof(ShaderManager));
        }
    }

    public static bool IsRaining
    {
        get;
        set
        {
            values.SetKeyword("IS_RAINING_ON", field = value);
            values.Set("_RainFactor", value ? 1 : 0);
        }
    }

    /// <summary>A step of the start.</summary>
    public static void InitAsync() => GameInitializerManaged.OnUpdateAlways += ShowTime;

    /// <summary>Other steps of light than shade, half light and full light.</summary>
    public static void SetShadingLUT(Texture table) => values.Set("_ShadingLUT", table);

    /// <summary>The world is on its way from one mood to another; the share runs from 0 to 1.</summary>
    public static void ApplyMoodBlend(Mood from, Mood to, float share)
    {
        MoodLighting.ApplyBlend(from, to, share);
        var wind = values.GetVector("_WindDirection").AsVector3();
        (ambientTint, windDirection, windStrength, nightFactor) = (ambientTint, wind, wind.Length(), values.GetFloat("_NightFactor"));     // and all that follows from them
    }

    public static float GetRoundedTime() => (float)Math.Round(Clock.UnscaledTime * shaderEffectFPS) / shaderEffectFPS * TIME_STEP;

    static void ShowTime()
    {
        values.Set("_UnscaledTime", (float)Clock.UnscaledTime);
        float rounded = GetRoundedTime();
        if (rounded == _previousRoundedTime) return;
        values.Set("_UnscaledRoundedTime", _previousRoundedTime = rounded);
        values.Set("_Jitter", new Vector2(Random.Shared.NextSingle(), Random.Shared.NextSingle()) * GlobalJitterStrength);        // not by the dice of the game
    }
}
