using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how vibrations are mixed, and that a gamepad feels them.</summary>
public sealed class HapticTests : IJoystickApplier, IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    readonly List<Vector2> pulses = [];

    public HapticTests()
    {
        game.Play(0.05f).Tap(default(Vector2));
        HapticPlayer.Instance!._touchApplier = this;
        HapticPlayer.hapticStrengthMultiplierTouch = 1;
    }

    public void Dispose() => game.Dispose();

    void IJoystickApplier.SetVibration(float left, float right) => pulses.Add(new(left, right));

    [Fact]
    public void Vibrations_add_up_to_full_strength_and_each_lasts_as_long_as_its_longer_curve()
    {
        new HapticAsset { coarse = new[] { 153, 153, 153 } }.Play();
        var second = new HapticAsset { coarse = new[] { 153 }, fine = new[] { 51, 51 } };
        second.Play();
        game.Play(0.5f);
        Assert.Equal([new(1, 0.2f), new(0.6f, 0.2f), new(0.6f, 0)], pulses);
        Assert.Equal(2 / 24f, second.estimatedDuration);
    }

    [Fact]
    public void A_curve_counts_up_to_its_last_index_with_a_value()
    {
        var curve = new FixedEntryCurve { samples = [255, 255, 255, 255, 255, 255, 0, 0], lastIndexWithValue = 3 };
        new HapticAsset { fine = curve }.Play();
        game.Play(0.5f);
        Assert.Equal(4, pulses.Count);
    }

    [Fact]
    public void A_vibration_starts_once_within_its_cool_down_and_loops_until_it_is_stopped()
    {
        var purr = new HapticAsset { coarse = new[] { 51, 102 }, loops = true };
        purr.Play();
        purr.Play();
        game.Play(0.5f);
        Assert.True(pulses.Count > 8);
        Assert.Equal([0.2f, 0.4f, 0.2f, 0.4f], pulses.Take(4).Select(static pulse => pulse.X));

        purr.Stop();
        pulses.Clear();
        game.Play(0.5f);
        Assert.Single(pulses);
    }

    [Fact]
    public void Only_a_vibration_that_loops_goes_on_after_a_while_at_the_keyboard()
    {
        var purr = new HapticAsset { coarse = new[] { 51 }, loops = true };
        var thump = new HapticAsset { coarse = new[] { 255, 255, 255 }, mandatoryCoolDown = 0 };
        purr.Play();
        thump.Play();
        game.Press(Key.Down).Play(0.1f);
        pulses.Clear();
        thump.Play();
        game.Play(0.2f);
        Assert.Empty(pulses);

        game.Tap(default(Vector2)).Play(0.2f);
        Assert.NotEmpty(pulses);
        Assert.All(pulses, static pulse => Assert.Equal(0.2f, pulse.X));
    }

    [Fact]
    public void The_setting_for_the_device_in_use_scales_the_strength()
    {
        HapticPlayer.hapticStrengthMultiplierGamepad = 1;
        HapticPlayer.hapticStrengthMultiplierTouch = 0.5f;
        new HapticAsset { coarse = new[] { 255 } }.Play();
        game.Play(0.1f);
        Assert.Equal([new(0.5f, 0)], pulses);
    }

    [Fact]
    public void A_gamepad_feels_what_it_is_refused_but_not_at_strength_zero()
    {
        using var gamepad = new SimulatedGamepad();
        game.Play(0.05f).Press(gamepad, GamepadElement.DPadDown);

        SettingID.HapticStrength.TrySetValue(0f);
        UISounds.Play("sound_Denied");
        game.Play(0.3f);
        Assert.Equal(default, gamepad.Rumble);

        SettingID.HapticStrength.TrySetValue(0.5f);
        UISounds.Play("sound_Denied");
        game.Play(0.3f);
        Assert.Equal(0.5f * 110 / 255, gamepad.Rumble.X, tolerance: 0.001f);
    }
}
