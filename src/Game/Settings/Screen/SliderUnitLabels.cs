using Engine;

namespace Game;

/// <summary>Keeps labels up to date that show a slider's value and its limits. Each of them may be missing.</summary>
public sealed class SliderUnitLabels : Component
{
    public required NavigatableSlider slider;
    public SettingUnit unit = new AbsoluteUnit();
    public Label? minOut, maxOut, currentOut;

    // What the labels show.
    float shownMin = float.NegativeInfinity, shownMax = float.NegativeInfinity, shownCurrent = float.NegativeInfinity;

    protected override void OnLateUpdate()
    {
        Show(minOut, slider.Min, ref shownMin);
        Show(maxOut, slider.Max, ref shownMax);
        Show(currentOut, slider.GetRealValue(), ref shownCurrent);
    }

    void Show(Label? label, float value, ref float shown)
    {
        if (label is null || value.IsNearly(shown)) return;

        shown = value;
        label.Text = Text.Computed(() => unit.ToString(value));
    }
}
