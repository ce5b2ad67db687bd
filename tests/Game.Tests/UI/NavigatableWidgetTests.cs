/*
 * Hands move events straight to sliders, option selectors and scroll bars and compares the values
 * that come out, so neither a gamepad nor the focus is involved. Toggles, units and the volume
 * slider are checked alike: set a value, read the result. Create puts a NavigatableSlider built in
 * code onto a control, while the other components get their fields as JSON text through
 * WrittenComponents.Attach. The events at the top are shared by the tests.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that turn left, right and submit into changes of a value.</summary>
public sealed class NavigatableWidgetTests : GameTest
{
    static readonly MoveEvent
        left = new(-Vector2.UnitX, MoveDirection.Left), right = new(Vector2.UnitX, MoveDirection.Right),
        up = new(Vector2.UnitY, MoveDirection.Up), down = new(-Vector2.UnitY, MoveDirection.Down);

    [Theory]
    [InlineData(0.3f, 1, 4, 1)]             // the last step is shorter
    [InlineData(0.5f, 0.75f, 2, 1)]         // halves go to the even step
    [InlineData(0.5f, 0.25f, 0, 0)]
    public void A_slider_with_steps_shows_the_nearest_one(float step, float value, float position, float shown)
    {
        // With snap on, the inner control counts steps and GetRealValue turns them into a value.
        // For a step of 0.3, position 3 is 0.9 and position 4 would be 1.2, which is cut to the
        // maximum of 1.
        var slider = Create(new() { snap = true, baseStepSize = step });
        slider.Setup(0, 1, value);
        Assert.Equal((position, shown), (slider.Slider.Value, slider.GetRealValue()));
    }

    [Fact]
    public void A_slider_can_run_through_a_list()
    {
        var slider = Create(new());
        // 100 is not in the list, so the nearest entry is taken: 120 is 20 away and 60 is 40 away.
        // The control then holds the index 2, not the value.
        slider.Setup([30, 60, 120], 100);
        Assert.Equal((2, 120, 30, 120), (slider.Slider.Value, slider.GetRealValue(), slider.Min, slider.Max));
        slider.OnMove(left);
        Assert.Equal(60, slider.GetRealValue());
        Assert.Equal(0, slider.GetIndexOfClosestValue(45));             // the first of two that are equally near
        // An empty list changes nothing: the slider keeps its old list and its 60 instead of
        // taking the 7.
        slider.Setup([], 7);
        Assert.Equal(60, slider.GetRealValue());
    }

    [Theory]
    [InlineData(true, true, new float[] { 1, 2, 3, 7, 11 })]
    [InlineData(true, false, new float[] { 1, 2, 3, 4, 5 })]
    [InlineData(false, true, new float[] { 2, 4, 6, 8, 10 })]           // without steps, a tenth of the range each time
    public void Steps_grow_while_a_direction_is_held(bool snaps, bool isFast, float[] positions)
    {
        var slider = Create(new() { snap = snaps, baseStepSize = 1, goFasterWhileHolding = isFast });
        slider.Setup(0, 20, 0);
        // The array's length sets how many moves are made; its elements are ignored by the lambda.
        // The first row advances by 1, 1, 1, 4, 4, and the last by 20 / 10 = 2 each time.
        Assert.Equal(positions, positions.Select(_ => Step(right)));
        slider.ResetStepIncrease();
        // The slider starts at 0, so positions[0] is also the size of a first step. After the
        // reset the first row goes back by 1, from 11 to 10, and not by 4.
        Assert.Equal(positions[^1] - positions[0], Step(left));
        Assert.Equal(positions[^1] - positions[0], Step(up));

        float Step(MoveEvent move)
        {
            slider.OnMove(move);
            return slider.Slider.Value;
        }
    }

    [Fact]
    public void A_slider_that_was_never_set_up_takes_its_range_from_its_control()
    {
        var slider = Create(new());
        slider.Slider.Min = 2;
        slider.Slider.Max = 8;
        int changes = 0;
        slider.Slider.OnChanged = _ => changes++;
        // Without a call of Setup, the 2 and 8 can only come from the control. The count stays at
        // 0 because notify is false.
        slider.SetValue(5, notify: false);
        Assert.Equal((2, 8, 5, 0), (slider.Min, slider.Max, slider.GetRealValue(), changes));
    }

    [Fact]
    public void Left_and_right_go_round_through_numbered_options()
    {
        var chosen = new List<int>();
        var selection = WrittenComponents.Attach<LeftRightSelection>(
            World.Add(new SceneObject()), """ "_maxValue": 2 """);
        selection.onValueChangedInt = chosen.Add;
        // Left from option 0 wraps to 2 and right wraps back to 0. Up and down report nothing, so
        // six moves give four calls.
        foreach (var move in (MoveEvent[])[left, right, up, right, down, left]) selection.OnMove(move);
        Assert.Equal([2, 0, 1, 0], chosen);
    }

    [Fact]
    public void A_scrollbar_answers_only_up_and_down()
    {
        var bar = World.Add(new Scrollbar { VisibleFraction = 0.5f });
        var control = WrittenComponents.Attach<NavigatableVerticalScrollBar>(bar);
        var positions = new List<float>();
        foreach (var move in (MoveEvent[])[up, left, right, up, down])
        {
            control.OnMove(move);
            // Rounding hides the error of adding 0.1 in floating point.
            positions.Add(MathF.Round(bar.Value, 1));
        }
        Assert.Equal([0.1f, 0.1f, 0.1f, 0.2f, 0.1f], positions);
    }

    [Fact]
    public void A_control_for_a_global_toggle_follows_it_and_shows_when_it_refuses()
    {
        var shown = new List<bool>();
        // The object starts inactive so that the callback can be set before activation, which
        // reports the current state as the first false.
        var control = WrittenComponents.Attach<SelectableToggle>(
            World.Add(new SceneObject { Active = false }), """ "toggle": "toggle" """, """
            { "kind": "ScriptableToggle", "name": "blocker" },
            { "kind": "ScriptableToggle", "name": "toggle", "blockingToggles": ["blocker"] },
            """);
        control.onValueChanged = shown.Add;
        control.Object.Active = true;
        var toggle = control.toggle;
        var blocker = toggle.blockingToggles[0];
        control.Toggle();
        toggle.SetState(false);
        blocker.SetState(true);
        // The blocker is on, so the toggle refuses, and the control reports false again to undo
        // what the player sees.
        control.SetValue(true);
        Assert.Equal([false, true, false, false], shown);
    }

    [Theory]
    [InlineData("en", "50%", "0.5", "12 s")]
    [InlineData("de", "50\u00A0%", "0,5", "12 s")]
    public void Units_are_written_as_the_language_does(string language, string percent, string number, string seconds)
    {
        SetLanguage(language);
        // The blank after the 0 belongs to the number format and separates the 12 from the
        // translated unit.
        var unit = new CustomUnit { unit = "Unit_Seconds", formatSpecifier = "0 " };
        Assert.Equal(
            (percent, number, seconds),
            (new PercentileUnit().ToString(0.5f), new AbsoluteUnit().ToString(0.5f), unit.ToString(12)));
        Assert.Equal("720px", new PixelUnit().ToString(719.6f));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(0.5f, -6.02f)]
    [InlineData(0, -60)]
    [InlineData(7, 1.58f)]
    public void A_share_of_the_volume_becomes_decibels(float share, float decibels)
    {
        Mixer.SetGroup("Music", decibels: -20);
        // The range up to 10 lets the 7 reach the conversion, which is 20 * log10(share): 0.5
        // gives -6.02. A share of 0 ends at -60 instead of minus infinity, and 7 is held at 1.58
        // instead of about 16.9.
        var slider = World.Add(new PaperSlider { Max = 10, Value = 2 });
        WrittenComponents.Attach<AudioSettingSlider>(slider, """ "setting": "MusicVolume", "convertToLog": true """);
        slider.Value = share;
        Assert.True(Mixer.TryGetParameter("MusicVolume", out float level));
        Assert.Equal(decibels, level, tolerance: 0.01);
    }

    /// <summary>
    /// Returns the component, not its control; tests reach the control through its Slider property.
    /// </summary>
    static NavigatableSlider Create(NavigatableSlider slider)
    {
        World.Add(new Canvas { Children = [new Slider { Components = [slider] }] });
        return slider;
    }
}
