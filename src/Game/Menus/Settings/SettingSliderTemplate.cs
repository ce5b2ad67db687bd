using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>A line with a slider, for a setting that is a number.</summary>
public class SettingSliderTemplate : SettingElementTemplate
{
    const float ValueWidth = 112;
    const float HandleSpace = 4;                // keeps the handle clear of what is left of the slider

    /// <summary>How far one press of left or right moves the setting.</summary>
    [Range(0.001, double.MaxValue)] public float step = 0.05f;

    /// <summary>How the number is written.</summary>
    public SettingUnit unit = new PercentileUnit();

    protected override Type SettingType => typeof(BaseSettingValue<float>);

    public override SettingRow CreateRow()
    {
        var slider = new PaperSlider { Width = 360 }.ForPointerOnly();
        var valueOutput = new NumberText { Width = ValueWidth, Align = Anchors.Right, WordWrap = false };
        var navigatableSlider = new NavigatableSlider
        {
            Slider = slider, snap = true, baseStepSize = step, goFasterWhileHolding = true,
        };

        var element = CreateElement(navigatableSlider);
        element.requireConfirmation = requireConfirmation;
        element.onUserChangedValue = static () => UISounds.Play("sound_Slide");

        var handleSpace = new UIObject { Width = HandleSpace };
        var row = new SettingRow(setting, handleSpace, slider, valueOutput) { IsAdjustable = true };
        row.Add(navigatableSlider);
        row.Add(new SliderUnitLabels { _slider = navigatableSlider, _settingUnit = unit, currentOut = valueOutput });
        return Connect(row, element);
    }

    protected virtual SettingSliderElement CreateElement(NavigatableSlider slider) =>
        new() { settingID = setting, slider = slider };
}

/// <summary>The line for the limit of the frame rate.</summary>
public sealed class TargetFramerateTemplate : SettingSliderTemplate
{
    protected override SettingSliderElement CreateElement(NavigatableSlider slider) =>
        new TargetFramerateSettingsSliderElement { settingID = setting, slider = slider };
}
