using Engine;
using Framework;

namespace Game;

/// <summary>Keeps labels up to date that show a slider's value and its limits. Each of them may be missing.</summary>
public sealed class SliderUnitLabels : Component
{
    public required NavigatableSlider _slider;
    public SettingUnit _settingUnit = new AbsoluteUnit();
    public Label? minOut, maxOut, currentOut;

    // What the labels show.
    float _min = float.NegativeInfinity, _max = float.NegativeInfinity, _current = float.NegativeInfinity;

    protected override void OnLateUpdate()
    {
        Show(minOut, _slider.Min, ref _min);
        Show(maxOut, _slider.Max, ref _max);
        Show(currentOut, _slider.GetRealValue(), ref _current);
    }

    void Show(Label? label, float value, ref float shown)
    {
        if (label is null || value.IsNearly(shown)) return;

        shown = value;
        label.Text = Text.Computed(() => _settingUnit.ToString(value));
    }
}
