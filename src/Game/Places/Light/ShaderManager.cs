using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Typed access to the global shader values for light, sky, wind, weather and time. Raises events when the night factor
/// or the amount of snow changes.
/// </summary>
public static class ShaderManager
{
    const float TIME_STEP = 0.01f;

    static readonly ShaderValues values = ShaderValues.Global;
    static float _previousRoundedTime = -1;

    public static event Action? onNightFactorChanged, onSnowFactorChanged;

    /// <summary>How many times per second the wobble of the ink outlines changes.</summary>
    public static int shaderEffectFPS { get; set; } = 3;

    /// <summary>A factor on the random change in the wobble of the ink outlines; 0 keeps the lines still.</summary>
    public static float GlobalJitterStrength { get; set; } = 1;

    /// <summary>The share of the ambient tint in <c>_AmbientTintUI</c>, a paler tint for signs, from 0 to 1.</summary>
    public static float uiTintStrength { get; set; } = 0.4f;

    /// <summary>The colour of the light on fully lit surfaces.</summary>
    public static Colour ambientTint
    {
        get => values.GetColour("_AmbientTint");
        set
        {
            values.Set("_AmbientTint", value);
            UpdateUITint();
        }
    }

    public static Colour zenithColor
    {
        get => values.GetColour("_ZenithColor");
        set => values.Set("_ZenithColor", value);
    }

    /// <summary>The colour of the sky at the horizon.</summary>
    public static Colour ambientLight
    {
        get => values.GetColour("_AmbientLight");
        set => values.Set("_AmbientLight", value);
    }

    /// <summary>The colour of the sky below the horizon.</summary>
    public static Colour bottomColor
    {
        get => values.GetColour("_BottomColor");
        set => values.Set("_BottomColor", value);
    }

    /// <summary>The colour of the light on shadowed surfaces that face up.</summary>
    public static Colour ShadowTop
    {
        get => values.GetColour("_ShadowColorTop");
        set => values.Set("_ShadowColorTop", value);
    }

    /// <summary>The colour of the light on shadowed surfaces that face down.</summary>
    public static Colour ShadowBottom
    {
        get => values.GetColour("_ShadowColorBottom");
        set => values.Set("_ShadowColorBottom", value);
    }

    /// <summary>The visibility of the stars in the sky, from 0 to 1.</summary>
    public static float starFactor
    {
        get => values.GetFloat("_StarFactor");
        set => values.Set("_StarFactor", value);
    }

    /// <summary>The spatial frequency of the waves in which plants and cloth sway in the wind.</summary>
    public static float windScale
    {
        get => values.GetFloat("_WindScale");
        set => values.Set("_WindScale", value);
    }

    /// <summary>A factor on how fast plants and cloth sway in the wind.</summary>
    public static float windSpeed
    {
        get => values.GetFloat("_WindSpeed");
        set => values.Set("_WindSpeed", value);
    }

    /// <summary>
    /// The factor on the number of weather particles, such as raindrops, that the current lighting mood sets.
    /// </summary>
    public static float WeatherDensity
    {
        get => values.GetFloat("_WeatherDensity");
        set => values.Set("_WeatherDensity", value);
    }

    /// <summary>The factor on the falling speed of weather particles that the current lighting mood sets.</summary>
    public static float WeatherSpeed
    {
        get => values.GetFloat("_WeatherSpeed");
        set => values.Set("_WeatherSpeed", value);
    }

    /// <summary>The wetness of surfaces: 1 while it rains, and otherwise 0.</summary>
    public static float rainFactor => values.GetFloat("_RainFactor");

    /// <summary>The direction of the wind in world space: a unit vector, or zero for no wind.</summary>
    public static Vector3 windDirection
    {
        get;
        set
        {
            field = value.Length() > 1e-5f ? Vector3.Normalize(value) : default;
            UpdateWind();
        }
    } = Vector3.Normalize(new(1, 0, 1));

    /// <summary>The strength of the wind, where 1 is a light breeze.</summary>
    public static float windStrength
    {
        get;
        set
        {
            field = value;
            UpdateWind();
        }
    } = 1;

    /// <summary>How dark it is, from 0 by day to 1 when all lamps and windows are lit.</summary>
    public static float nightFactor
    {
        get;
        set
        {
            bool hasChanged = !value.IsNearly(field);
            field = value;
            values.Set("_NightFactor", field);
            if (hasChanged) onNightFactorChanged.InvokeSafely(nameof(ShaderManager));
        }
    }

    /// <summary>The amount of snow on the ground, from 0 to 1.</summary>
    public static float snowFactor
    {
        get;
        set
        {
            bool hasChanged = !value.IsNearly(field);
            field = Math.Clamp(value, 0, 1);
            values.Set("_SnowFactor", field);
            if (hasChanged) onSnowFactorChanged.InvokeSafely(nameof(ShaderManager));
        }
    }

    /// <summary>Whether the shaders draw wet surfaces and puddles with reflections.</summary>
    public static bool IsRaining
    {
        get;
        set
        {
            field = value;
            values.SetKeyword("IS_RAINING_ON", value);
            values.Set("_RainFactor", value ? 1 : 0);
        }
    }

    /// <summary>The start-up step that begins to update the shaders' time and line jitter in every frame.</summary>
    public static void InitAsync() => GameInitializerManaged.OnUpdateAlways += UpdateTime;

    /// <summary>Replaces the toon ramp: the lookup texture that maps a surface's angle to the sun to light.</summary>
    public static void SetShadingLUT(Texture ramp) => values.Set("_ShadingLUT", ramp);

    /// <summary>
    /// Sends a blend, from 0 to 1, of two lighting moods to the shaders, and updates the UI tint, wind and night
    /// factor.
    /// </summary>
    public static void ApplyMoodBlend(Mood from, Mood to, float blend)
    {
        MoodLighting.ApplyBlend(from, to, blend);
        UpdateUITint();

        var wind = values.GetVector("_WindDirection").AsVector3();
        windDirection = wind;
        windStrength = wind.Length();
        nightFactor = values.GetFloat("_NightFactor");
    }

    /// <summary>Returns the unscaled time, rounded to the frame rate of the ink wobble and divided by 100.</summary>
    public static float GetRoundedTime() =>
        (float)Math.Round(Clock.UnscaledTime * shaderEffectFPS) / shaderEffectFPS * TIME_STEP;

    static void UpdateUITint() =>
        values.Set("_AmbientTintUI", Colour.Lerp(Colour.White, ambientTint, Math.Clamp(uiTintStrength, 0, 1)));

    static void UpdateWind() => values.Set("_WindDirection", windDirection * windStrength);

    static void UpdateTime()
    {
        values.Set("_UnscaledTime", (float)Clock.UnscaledTime);

        float roundedTime = GetRoundedTime();
        if (roundedTime == _previousRoundedTime) return;

        _previousRoundedTime = roundedTime;
        values.Set("_UnscaledRoundedTime", roundedTime);

        // Not from Rng: a visual effect must not disturb the sequence of a seeded game.
        var jitter = new Vector2(Random.Shared.NextSingle(), Random.Shared.NextSingle());
        values.Set("_Jitter", jitter * GlobalJitterStrength);
    }
}
