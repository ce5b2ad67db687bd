using Framework;

namespace Game;

/// <summary>
/// Shows the limit of the frame rate as a slider. With vertical sync it offers only the rates that keep step with the
/// monitor.
/// </summary>
public sealed class TargetFramerateSettingsSliderElement : SettingSliderElement
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        SettingID.Vsync.Subscribe(OnVsyncChanged);
    }

    protected override void OnDisabled()
    {
        SettingID.Vsync.Unsubscribe(OnVsyncChanged);
        base.OnDisabled();
    }

    protected override void OnValueChanged()
    {
        SetupSlider();
        base.OnValueChanged();
    }

    protected override void SetupSlider()
    {
        if (SettingValue is TargetFrameRateSetting setting && SettingID.Vsync.GetValue(true))
            slider.Setup(setting.GetAvailableVsyncRefreshRates(), setting.Value);
        else
            base.SetupSlider();
    }

    /// <summary>Lets the setting take the nearest rate that is still on offer, which the slider shows.</summary>
    void OnVsyncChanged()
    {
        OnValueChanged();
        if (SettingID.Vsync.GetValue(true)) settingBehavior?.Value = slider.GetRealValue();
    }
}
