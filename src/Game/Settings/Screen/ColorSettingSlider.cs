using Engine;

namespace Game;

/// <summary>Lets a slider of the colour editor set one channel of the edited colour.</summary>
public sealed class ColorSettingSlider(ColorSettingValue.Channel channel) : Component
{
    public required NavigatableSlider _slider;

    /// <summary>Moves the slider to where the colour has its channel.</summary>
    public void Apply(ColorSettingValue colorSetting) =>
        _slider.SetValue(colorSetting.Get(channel), notify: false);     // the slider's steps are not to round the colour

    protected override void OnEnabled() => _slider.Slider.OnChanged += SetValue;
    protected override void OnDisabled() => _slider.Slider.OnChanged -= SetValue;

    void SetValue(float position) =>
        ColorSettingSliderManager.Instance?.Set(channel, Math.Clamp(_slider.GetRealValue(), 0, 1));
}
