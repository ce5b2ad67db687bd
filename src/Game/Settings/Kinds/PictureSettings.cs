using Engine;

namespace Game;

/// <summary>How much care goes into light and shadow, which take most of the time that a picture needs.</summary>
public sealed class ShadowBaseSetting() : EnumSetting<ShadowBaseSetting.ShadowSetting>(ShadowSetting.LowQuality, ShadowSetting.MediumQuality, ShadowSetting.HighQuality)
{
    public enum ShadowSetting { LowQuality = 1, MediumQuality = 2, HighQuality = 4 }

    /// <summary>Together with the setting for nooks.</summary>
    public static void ShowQuality()
    {
        var level = SettingID.Shadows.GetValue(ShadowSetting.HighQuality) switch
        {
            ShadowSetting.LowQuality => Quality.Low,
            ShadowSetting.MediumQuality => Quality.Medium,
            _ => Quality.High,
        };
        Screen.Quality = level with { HasNooks = level.HasNooks && SettingID.AO.GetValue(true) };
    }

    protected override void OnValueChanged() => ShowQuality();
    protected override string NameOf(ShadowSetting level) => $"Shadow_{level}".Localize();
}

/// <summary>Whether it is darker where things meet.</summary>
public sealed class AmbientOcclusionBaseSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged() => ShadowBaseSetting.ShowQuality();
}
