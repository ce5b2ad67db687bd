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
        SettingID.Vsync.Subscribe(OnValueChanged);
    }

    protected override void OnDisabled()
    {
        SettingID.Vsync.Unsubscribe(OnValueChanged);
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
}
