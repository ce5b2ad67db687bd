using Engine;

namespace Framework;

/// <summary>Derives the render quality from the shadow, ambient occlusion and anti-aliasing settings.</summary>
static class GraphicsQuality
{
    public static void Apply()
    {
        var level = SettingID.Shadows.GetValue(ShadowBaseSetting.ShadowSetting.HighQuality) switch
        {
            ShadowBaseSetting.ShadowSetting.Off =>
                RenderQuality.Low with { ShadowMapSize = 0, ProxyShadowDownscale = 0 },
            ShadowBaseSetting.ShadowSetting.LowQuality => RenderQuality.Low,
            ShadowBaseSetting.ShadowSetting.MediumQuality => RenderQuality.Medium,
            _ => RenderQuality.High,
        };

        // Soft shadows would take a tenth more time in software, whenever the view moves.
        if (level == RenderQuality.Low && Gpu.IsSoftware) level = level with { ProxyShadowDownscale = 0 };

        Screen.Quality = level with
        {
            HasAmbientOcclusion = !level.IsTimeSliced && SettingID.AO.GetValue(true),
            AntiAliasing = SettingID.AA.GetValue(AASetting.FXAA) switch
            {
                AASetting.Off => AntiAliasingMode.None,
                AASetting.SMAA => AntiAliasingMode.EdgeSearch,
                _ => AntiAliasingMode.EdgeBlur,          // also replaces MSAA at low quality
            },
        };
    }
}

/// <summary>The shadow quality setting, which also selects the overall render quality.</summary>
public sealed class ShadowBaseSetting : EnumSetting<ShadowBaseSetting.ShadowSetting>
{
    protected override void OnValueChanged() => GraphicsQuality.Apply();
    protected override string NameOf(ShadowSetting level) => $"Shadow_{level}".Localize();

    /// <summary>The levels of shadow quality that the player can choose.</summary>
    public enum ShadowSetting { Off = 0, LowQuality = 1, MediumQuality = 2, HighQuality = 4 }
}

/// <summary>The setting that switches ambient occlusion on or off.</summary>
public sealed class AmbientOcclusionBaseSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged() => GraphicsQuality.Apply();
}

/// <summary>The setting for a high dynamic range of light. The game view's render target follows it.</summary>
public sealed class HDRBaseSetting : BoolBaseSettingValue;

/// <summary>The anti-aliasing methods on offer. The MSAA modes are implemented as supersampling.</summary>
public enum AASetting { Off = 0, FXAA = 1, MSAA2x = 2, MSAA4x = 4, SMAA = 6 }

/// <summary>The setting that selects the anti-aliasing method.</summary>
public sealed class MSAABaseSetting()
    : EnumSetting<AASetting>(AASetting.Off, AASetting.FXAA, AASetting.SMAA, AASetting.MSAA2x, AASetting.MSAA4x)
{
    /// <summary>Returns the number of samples per pixel that the game view's render target needs.</summary>
    public int GetMSAART() => Value switch { AASetting.MSAA2x => 2, AASetting.MSAA4x => 4, _ => 1 };

    protected override void OnValueChanged() => GraphicsQuality.Apply();
    protected override string NameOf(AASetting method) => $"AA_{method}".Localize();
}
