using Engine;
using Framework;

namespace Game;

/// <summary>Lets a slider of the colour editor set one channel of the edited colour.</summary>
public sealed class ColorSettingSlider(ColorSettingValue.Channel channel) : Component
{
    const int Notches = 20;

    public required NavigatableSlider _slider;

    int lastNotch;

    /// <summary>Moves the slider to where the colour has its channel.</summary>
    public void Apply(ColorSettingValue colorSetting)
    {
        float value = colorSetting.Get(channel);

        // The hues end with the red with which they begin, and the handle stays at the end that the player has chosen.
        if (channel is ColorSettingValue.Channel.H && value == 0 && _slider.GetRealValue() == 1) value = 1;
        _slider.SetValue(value, notify: false);                         // or the slider's steps would round the colour
    }

    protected override void OnEnabled() => _slider.Slider.OnChanged += SetValue;
    protected override void OnDisabled() => _slider.Slider.OnChanged -= SetValue;

    void SetValue(float position)
    {
        float value = Math.Clamp(_slider.GetRealValue(), 0, 1);
        ColorSettingSliderManager.Instance?.Set(channel, value);

        // The slider has no steps that could each be heard.
        int notch = (int)MathF.Round(value * Notches);
        if (notch != lastNotch) UISounds.Play("sound_Slide");
        lastNotch = notch;
    }
}
