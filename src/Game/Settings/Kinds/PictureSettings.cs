using Engine;

namespace Game;

/// <summary>Everything that decides how much work goes into a picture of the world.</summary>
static class PictureQuality
{
    public static void Apply()
    {
        var level = SettingID.Shadows.GetValue(ShadowBaseSetting.ShadowSetting.HighQuality) switch
        {
            ShadowBaseSetting.ShadowSetting.LowQuality => Quality.Low,
            ShadowBaseSetting.ShadowSetting.MediumQuality => Quality.Medium,
            _ => Quality.High,
        };
        var smoothing = SettingID.AA.GetValue(AASetting.FXAA);
        Screen.Quality = level with
        {
            HasNooks = level.HasNooks && SettingID.AO.GetValue(true),
            IsSmooth = smoothing is not AASetting.Off,
            Scale = SettingID.ResolutionScale.GetValue(1f) * MathF.Sqrt(smoothing switch { AASetting.MSAA2x => 2, AASetting.MSAA4x => 4, _ => 1 }),
        };
    }
}

/// <summary>How much care goes into light and shadow, which take most of the time.</summary>
public sealed class ShadowBaseSetting : EnumSetting<ShadowBaseSetting.ShadowSetting>
{
    public enum ShadowSetting { LowQuality = 1, MediumQuality = 2, HighQuality = 4 }

    protected override void OnValueChanged() => PictureQuality.Apply();
    protected override string NameOf(ShadowSetting level) => $"Shadow_{level}".Localize();
}

/// <summary>Whether it is darker where things meet.</summary>
public sealed class AmbientOcclusionBaseSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged() => PictureQuality.Apply();
}

/// <summary>What is done about stair steps along edges: nothing, soften them, or draw several dots for each pixel.</summary>
public enum AASetting { Off = 0, FXAA = 1, MSAA2x = 2, MSAA4x = 4 }

public sealed class MSAABaseSetting : EnumSetting<AASetting>
{
    protected override void OnValueChanged() => PictureQuality.Apply();
    protected override string NameOf(AASetting way) => $"AA_{way}".Localize();
}

/// <summary>The world can be drawn smaller than it is shown, to save time. The interface is always sharp.</summary>
public sealed class ResolutionScaleSetting : FloatBaseSettingValue
{
    protected override void OnValueChanged() => PictureQuality.Apply();
}

/// <summary>Ink lines that keep still, for those whom the others make dizzy.</summary>
public sealed class RemoveSquiggelyOutlineSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged() => ShaderValues.Global.Set("_GlobalSquiggelRemovalFactor", Value ? 1 : 0);
}
