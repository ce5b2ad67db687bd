using Engine;

namespace Game;

/// <summary>Everything that decides how much work goes into a picture of the world.</summary>
static class GraphicsQuality
{
    public static void Apply()
    {
        var level = SettingID.Shadows.GetValue(ShadowBaseSetting.ShadowSetting.HighQuality) switch
        {
            ShadowBaseSetting.ShadowSetting.Off => RenderQuality.Low with { ShadowMapSize = 0 },
            ShadowBaseSetting.ShadowSetting.LowQuality => RenderQuality.Low,
            ShadowBaseSetting.ShadowSetting.MediumQuality => RenderQuality.Medium,
            _ => RenderQuality.High,
        };
        Screen.Quality = level with
        {
            HasAmbientOcclusion = level.HasAmbientOcclusion && SettingID.AO.GetValue(true),
            AntiAliasing = SettingID.AA.GetValue(AASetting.FXAA) switch
            {
                AASetting.Off => AntiAliasingMode.None,
                AASetting.SMAA => AntiAliasingMode.EdgeSearch,
                _ => AntiAliasingMode.EdgeBlur,          // also in place of several dots, where there is no time for those
            },
        };
    }
}

/// <summary>How much care goes into light and shadow, which take most of the time.</summary>
public sealed class ShadowBaseSetting : EnumSetting<ShadowBaseSetting.ShadowSetting>
{
    public enum ShadowSetting { Off = 0, LowQuality = 1, MediumQuality = 2, HighQuality = 4 }

    protected override void OnValueChanged() => GraphicsQuality.Apply();
    protected override string NameOf(ShadowSetting level) => $"Shadow_{level}".Localize();
}

/// <summary>Whether it is darker where things meet.</summary>
public sealed class AmbientOcclusionBaseSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged() => GraphicsQuality.Apply();
}

/// <summary>What is done about stair steps along edges: nothing, soften them, trace them, or draw several dots for each pixel.</summary>
public enum AASetting { Off = 0, FXAA = 1, MSAA2x = 2, MSAA4x = 4, SMAA = 6 }

public sealed class MSAABaseSetting() : EnumSetting<AASetting>(AASetting.Off, AASetting.FXAA, AASetting.SMAA, AASetting.MSAA2x, AASetting.MSAA4x)
{
    /// <summary>Dots for each pixel.</summary>
    public int GetMSAART() => Value switch { AASetting.MSAA2x => 2, AASetting.MSAA4x => 4, _ => 1 };

    protected override void OnValueChanged() => GraphicsQuality.Apply();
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
