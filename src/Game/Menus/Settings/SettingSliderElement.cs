using Engine;
using Framework;

namespace Game;

/// <summary>Shows a setting that is a number as a slider.</summary>
public class SettingSliderElement : SettingElement<BaseSettingValue<float>>
{
    public required NavigatableSlider slider;

    /// <summary>The setting, if it has a lower and an upper limit.</summary>
    protected FloatBaseSettingValue? SettingValue => settingBehavior as FloatBaseSettingValue;

    protected override void OnEnabled()
    {
        SetupSlider();
        slider.Slider.OnChanged += Call;
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        slider.Slider.OnChanged -= Call;
        base.OnDisabled();
    }

    /// <summary>Gives the slider its range.</summary>
    protected virtual void SetupSlider()
    {
        if (SettingValue is { } setting) slider.Setup(setting.min, setting.max, setting.Value);
    }

    protected override void OnValueChanged()
    {
        base.OnValueChanged();
        bool isFixed = SettingValue is { IsFixed: true };
        slider.Slider.Interactable = !isFixed;
        Object.Get<NavigatableElement>()?.consumesHorizontalMoves = !isFixed;

        // Without a notification, as a value between two steps of the slider is to stay what it is.
        if (settingBehavior is { } setting && !setting.Value.IsNearly(slider.GetRealValue()))
            slider.SetValue(setting.Value, notify: false);
    }

    /// <summary>Changes the setting after the player has moved the slider.</summary>
    void Call(float position)
    {
        if (settingBehavior is { } setting) ChangeSetting(() => setting.Value = slider.GetRealValue());
    }
}
