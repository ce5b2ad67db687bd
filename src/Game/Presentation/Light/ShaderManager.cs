using System.Numerics;
using Engine;

namespace Game;

/// <summary>What all shaders of the world are told, by the names that they know. Whoever depends on night or snow hears of them here.</summary>
public static class ShaderManager
{
    static readonly ShaderValues values = ShaderValues.Global;

    public static event Action? onNightFactorChanged, onSnowFactorChanged;

    public static Colour ambientTint => values.GetColour("_AmbientTint");
    public static Colour ambientLight => values.GetColour("_AmbientLight");
    public static Colour bottomColor => values.GetColour("_BottomColor");

    /// <summary>1 is a light wind.</summary>
    public static float windStrength => values.GetVector("_WindDirection").AsVector3().Length();

    /// <summary>How far lamps are lit, from 0 to 1.</summary>
    public static float nightFactor => values.GetFloat("_NightFactor");

    /// <summary>How much snow lies on things, from 0 to 1.</summary>
    public static float snowFactor
    {
        get => values.GetFloat("_SnowFactor");
        set
        {
            bool isNew = !value.IsNearly(snowFactor);
            values.Set("_SnowFactor", Math.Clamp(value, 0, 1));
            if (isNew) onSnowFactorChanged.CallEach(nameof(ShaderManager));
        }
    }

    /// <summary>The world is on its way from one mood to another; the share runs from 0 to 1.</summary>
    public static void Show(Mood from, Mood to, float share)
    {
        float before = nightFactor;
        MoodLight.ShowBetween(from, to, share);
        if (!nightFactor.IsNearly(before)) onNightFactorChanged.CallEach(nameof(ShaderManager));
    }
}
