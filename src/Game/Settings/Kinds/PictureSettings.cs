using Engine;

namespace Game;

/// <summary>Everything that decides how much work goes into a picture of the world.</summary>
static class PictureQuality
{
    public static void Apply()
    {
        var level = SettingID.Shadows.GetValue(ShadowBaseSetting.ShadowSetting.HighQuality) switch
        {
            ShadowBaseSetting.ShadowSetting.Off => Quality.Low with { ShadowMap = 0 },
            ShadowBaseSetting.ShadowSetting.LowQuality => Quality.Low,
            ShadowBaseSetting.ShadowSetting.MediumQuality => Quality.Medium,
            _ => Quality.High,
        };
        Screen.Quality = level with
        {
            HasNooks = level.HasNooks && SettingID.AO.GetValue(true),
            Smoothing = SettingID.AA.GetValue(AASetting.FXAA) switch
            {
                AASetting.Off => Smoothing.None,
                AASetting.SMAA => Smoothing.Trace,
                _ => Smoothing.Soften,          // also in place of several dots, where there is no time for those
            },
        };
    }
}

/// <summary>How much care goes into light and shadow, which take most of the time.</summary>
public sealed class ShadowBaseSetting : EnumSetting<ShadowBaseSetting.ShadowSetting>
{
    public enum ShadowSetting { Off = 0, LowQuality = 1, MediumQuality = 2, HighQuality = 4 }

    protected override void OnValueChanged() => PictureQuality.Apply();
    protected override string NameOf(ShadowSetting level) => $"Shadow_{level}".Localize();
}

/// <summary>Whether it is darker where things meet.</summary>
public sealed class AmbientOcclusionBaseSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged() => PictureQuality.Apply();
}

/// <summary>What is done about stair steps along edges: nothing, soften them, trace them, or draw several dots for each pixel.</summary>
public enum AASetting { Off = 0, FXAA = 1, MSAA2x = 2, MSAA4x = 4, SMAA = 6 }

public sealed class MSAABaseSetting() : EnumSetting<AASetting>(AASetting.Off, AASetting.FXAA, AASetting.SMAA, AASetting.MSAA2x, AASetting.MSAA4x)
{
    /// <summary>Dots for each pixel.</summary>
    public int GetMSAART() => Value switch { AASetting.MSAA2x => 2, AASetting.MSAA4x => 4, _ => 1 };

    protected override void OnValueChanged() => PictureQuality.Apply();
    protected override string NameOf(AASetting way) => $"AA_{way}".Localize();
}

/// <summary>Ink lines that keep still, for those whom the others make dizzy.</summary>
public sealed class RemoveSquiggelyOutlineSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged()
    {
        ShaderValues.Global.Set("_GlobalSquiggelRemovalFactor", Value ? 1 : 0);
        ShaderManager.GlobalJitterStrength = Value ? 0 : 1;
    }
}
