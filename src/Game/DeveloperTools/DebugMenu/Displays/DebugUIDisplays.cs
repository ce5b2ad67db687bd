using System.Globalization;
using Engine;
using Framework;

namespace Game;

/// <summary>A row of the debug menu with a button.</summary>
public sealed class DebugUIButtonDisplay : DebugUIDisplay<DebugUIButton>
{
    protected override void CreateControls()
    {
        Add(new UIObject { Grow = 1 });
        AddApplyButton();
    }
}

/// <summary>A row of the debug menu with a list to choose from. Later changes of the list do not show.</summary>
public sealed class DebugUIDropdownDisplay : DebugUIDisplay<IDebugUICollection>
{
    DropDown dropdown = null!;

    public override void RefreshUI()
    {
        base.RefreshUI();
        dropdown.Value = Entry.CurrentIndex;
    }

    protected override void CreateControls()
    {
        dropdown = Add(new DropDown($"Choose {UIEntry!.Label}")
        {
            Grow = 1, Width = 0, Options = [.. Entry.GetDisplayNames().Select(Text.Verbatim)],
            OnChanged = Entry.SetCurrent,
        });
        if (!Entry.IsAutoApply) AddApplyButton();
    }
}

/// <summary>A row of the debug menu with a slider, the ends of its range, and its value.</summary>
public sealed class DebugUISliderDisplay : DebugUIDisplay<DebugUIEntryFloat>
{
    const float LimitWidth = 52;

    readonly NumberText valueText = new() { Width = 90, Align = Anchors.Right };

    PaperSlider slider = null!;

    public override void RefreshUI()
    {
        base.RefreshUI();
        OnEntryChanged();
    }

    protected override void OnEntryChanged()
    {
        if (!AreClose(slider.Value, Entry.Value)) slider.SetValue(Entry.Value, notify: false);
        valueText.Text = Text.Verbatim(Format(Entry.Value));
    }

    protected override void CreateControls()
    {
        Add(new SmallText(Text.Verbatim(Format(Entry.min))) { Width = LimitWidth });
        slider = Add(new PaperSlider($"Set {Entry.Label}")
        {
            Grow = 1, Width = 0, Min = Entry.min, Max = Entry.max, WholeNumbers = Entry.wholeNumbers,
        });
        slider.SetValue(Entry.Value, notify: false);
        slider.OnChanged = SetValue;
        Add(new SmallText(Text.Verbatim(Format(Entry.max))) { Width = LimitWidth, Align = Anchors.Right });
        Add(valueText);
        if (!Entry.autoApply) AddApplyButton();
    }

    /// <summary>Returns whether two numbers differ by no more than rounding errors.</summary>
    static bool AreClose(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    static string Format(float number) => number.ToString(CultureInfo.InvariantCulture);

    void SetValue(float value)
    {
        Entry.Value = value;
        Entry.OnValueChanged();
    }
}

/// <summary>A row of the debug menu with a switch.</summary>
public sealed class DebugUIToggleDisplay : DebugUIDisplay<DebugUIEntryToggle>
{
    PaperToggle toggle = null!;

    /// <summary>Flips the switch, as a press on it does.</summary>
    public void ToggleValue() => toggle.IsOn = !toggle.IsOn;

    public override void RefreshUI()
    {
        base.RefreshUI();
        toggle.SetValue(Entry.Value, notify: false);
    }

    protected override void CreateControls()
    {
        Add(new UIObject { Grow = 1 });
        toggle = Add(new PaperToggle($"Switch {Entry.Label}"));
        toggle.SetValue(Entry.Value, notify: false);
        toggle.OnChanged = SetValue;
    }

    void SetValue(bool value)
    {
        Entry.Value = value;
        Entry.OnValueChanged();
    }
}

/// <summary>A row of the debug menu with a text.</summary>
public sealed class DebugUIInfoDisplay : DebugUIDisplay<DebugUIInfoBox>
{
    readonly SmallText infoText = new() { Grow = 1, Colour = UIColours.Ink };

    public override void RefreshUI()
    {
        base.RefreshUI();
        infoText.Text = Text.Verbatim(Entry.Info.TrimEnd());
    }

    protected override void CreateControls() => Add(infoText);
}
