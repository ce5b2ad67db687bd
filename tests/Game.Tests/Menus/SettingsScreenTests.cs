using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Changes settings on their screen, as a player does, with all devices.</summary>
public sealed class SettingsScreenTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(1);
    readonly SimulatedGamepad gamepad = new();

    static WindowMode Mode => SettingID.FullscreenMode.GetValue(WindowMode.ExclusiveFullScreen);

    public void Dispose()
    {
        gamepad.Dispose();
        game.Dispose();
    }

    [Fact]
    public void The_slider_that_scales_the_interface_does_not_run_away_from_the_pointer()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Display").Play(1);
        DragSlider("UIScaling", from: 0.5f, to: 0.3f);
        Assert.Equal(0.6f, SettingID.UIScaling.GetValue(1f), tolerance: 0.01f);
    }

    [Theory]
    [InlineData(0, -0.03f)]
    [InlineData(1, 1.03f)]
    public void At_the_end_of_its_track_a_handle_can_be_grabbed_by_the_half_that_sticks_out(float value, float grip)
    {
        SettingID.MusicVolume.TrySetValue(value);
        game.Click("Menu_Settings").Play(1);
        DragSlider("MusicVolume", from: grip, to: 0.5f);
        Assert.Equal(0.5f, SettingID.MusicVolume.GetValue(value), tolerance: 0.01f);
    }

    /// <summary>Drags with the mouse along a setting's slider, from one fraction of its track to another.</summary>
    void DragSlider(string setting, float from, float to)
    {
        var slider = World.GetAll<SettingRow>(activeOnly: true).Find(row => row.Name == setting)!
            .GetInChildren<PaperSlider>()!;
        var (start, end) = (GetPosition(from), GetPosition(to));
        SimulatedInput.MoveMouseTo(start);
        game.Play(0.1f);
        SimulatedInput.Press(PointerButton.Left);
        for (int i = 0; i <= 20; i++)
        {
            SimulatedInput.MoveMouseTo(Vector2.Lerp(start, end, i / 20f));
            game.Play(game.FrameSeconds);
        }
        SimulatedInput.Release(PointerButton.Left);

        Vector2 GetPosition(float value) => slider.Canvas!.CanvasToScreen(
            slider.LocalToCanvas(slider.Rectangle.BottomLeft + slider.Rectangle.Size * new Vector2(value, 0.5f)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    public void The_large_interface_keeps_the_scale_of_the_other_which_cannot_be_changed_meanwhile(float scale)
    {
        SettingID.UIScaling.TrySetValue(scale);
        game.Click("Menu_Settings").Click("Settings_Tab_Display").Click("UpscaleUI").Play(1);
        StepUp();
        game.Click("UpscaleUI").Play(1);
        Assert.Equal(scale, SettingID.UIScaling.GetValue(0f));
        StepUp();
        Assert.Equal(scale + 0.1f, SettingID.UIScaling.GetValue(0f), tolerance: 0.001);

        void StepUp() => game.Hover("UIScaling").Press(Key.Right);
    }

    [Fact]
    public void A_window_mode_that_is_not_confirmed_in_time_is_undone_with_all_that_it_has_changed()
    {
        var size = SettingID.Resolution.GetValue(Vector2.Zero);
        ChooseFullScreen();
        SettingID.Resolution.TrySetValue(new Vector2(1600, 900));
        Assert.Equal(WindowMode.FullScreenWindow, Mode);
        game.Play(9);
        Assert.Equal(WindowMode.FullScreenWindow, Mode);
        game.Play(1.5f);
        Assert.Equal((WindowMode.Windowed, size), (Mode, SettingID.Resolution.GetValue(Vector2.Zero)));
        Assert.False(SettingConfirmationManager.Instance!.IsPending);
    }

    [Fact]
    public void A_window_mode_that_is_put_back_has_to_be_confirmed_as_well()
    {
        ChooseFullScreen();
        game.Play(1).Press(gamepad, GamepadElement.South).Play(0.5f);
        game.Press(gamepad, GamepadElement.West);
        Assert.Equal(WindowMode.Windowed, Mode);
        game.Play(11);
        Assert.Equal(WindowMode.FullScreenWindow, Mode);
    }

    [Theory]
    [InlineData(GameEnding.Killed, false)]
    [InlineData(GameEnding.WindowClosed, false)]
    [InlineData(GameEnding.Killed, true)]
    [InlineData(GameEnding.WindowClosed, true)]
    public void A_window_mode_outlasts_the_game_only_if_it_was_confirmed(GameEnding ending, bool isConfirmed)
    {
        ChooseFullScreen();
        if (isConfirmed) game.Play(1).Press(gamepad, GamepadElement.South);
        game.Play(1).Restart(ending);
        Assert.Equal(isConfirmed ? WindowMode.FullScreenWindow : WindowMode.Windowed, Mode);
    }

    [Fact]
    public void Back_closes_one_thing_at_a_time_and_the_focus_returns()
    {
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps();
        game.Press(gamepad, GamepadElement.Start).Play(0.5f);
        game.Press(gamepad, GamepadElement.DPadDown).Press(gamepad, GamepadElement.South).Play(0.5f);
        game.Press(gamepad, GamepadElement.LeftShoulder).Press(gamepad, GamepadElement.South).Play(0.5f);
        Assert.Equal("Settings_Hue", NavigatableBase.currentElement!.Object.Name);

        game.Press(gamepad, GamepadElement.East).Play(0.5f);
        Assert.Equal("CrimeColor", NavigatableBase.currentElement.Object.Name);
        game.Press(gamepad, GamepadElement.East).Play(0.5f);
        Assert.Equal("Menu_Settings", NavigatableBase.currentElement.Object.Name);
        Assert.True(UIManager.GetScreen<EscapeMenu>().Active);
        game.Press(gamepad, GamepadElement.East).Play(0.5f);
        Assert.False(UIManager.GetScreen<EscapeMenu>().Active);
    }

    [Fact]
    public void A_page_without_visible_settings_has_no_tab_and_is_skipped()
    {
        var mask = CMSManager.Get<SettingsMask>("settingsMask_Desktop").mask;
        foreach (var element in CMSManager.Get<SettingsPageTemplate>("settings_Display").elements)
            mask[element.setting] = false;
        var reading = SettingsManager.InitAsync();
        game.Until(() => reading.IsCompleted);

        game.Click("Menu_Settings").Play(0.5f);
        Assert.Throws<PlayerFailedException>(() => GameHost.Find<Tab>("Settings_Tab_Display"));
        game.Press(gamepad, GamepadElement.RightShoulder);
        Assert.NotNull(GameHost.Find<PaperList>("settings_Controls"));
        game.Press(gamepad, GamepadElement.LeftShoulder).Press(gamepad, GamepadElement.LeftShoulder);
        Assert.NotNull(GameHost.Find<PaperList>("settings_Colours"));
    }

    [Fact]
    public void Developers_find_settings_of_their_own_once_they_have_opened_the_debug_menu()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Game").Play(0.5f);
        Assert.Throws<PlayerFailedException>(() => GameHost.Find<SettingRow>("DebugHideLocationUI"));

        DebugUIInitializer.DebugUIUnlocked = true;
        game.Restart(GameEnding.LeftForMenu).Click("Menu_Settings").Click("Settings_Tab_Game").Hover("SkipTutorial");
        SimulatedInput.Scroll(new(0, -20));
        game.Play(1).Click("DebugHideLocationUI").Click("DebugLocalizationPreview").Play(0.5f);
        Assert.False(CMSManager.Get<ScriptableConditionContainer>("condition_ShowLocationUI").condition.Evaluate());
        Assert.True(LocalizationManager.IsDebugModeEnabled);
    }

    [Fact]
    public void Where_reports_can_be_sent_the_player_can_agree_to_one_of_a_slow_start_and_take_it_back()
    {
        ShowConsent();
        Assert.Throws<PlayerFailedException>(() => GameHost.Find<SettingRow>("StartupReports"));

        using var service = new ReportService("https://localhost");
        ShowConsent();
        Assert.False(InitializationTimeoutBugreport.IsAllowed);
        game.Click("StartupReports");
        Assert.True(InitializationTimeoutBugreport.IsAllowed);
        Assert.DoesNotContain("Canceled wait for game initialization", LogReceiver.GetLog());

        ShowConsent();
        Assert.Contains("Canceled wait for game initialization", LogReceiver.GetLog());     // the start was watched
        game.Click("StartupReports");
        Assert.False(InitializationTimeoutBugreport.IsAllowed);

        void ShowConsent()
        {
            game.Restart(GameEnding.LeftForMenu).Click("Menu_Settings").Click("Settings_Tab_Game");
            game.Hover("SkipTutorial");
            SimulatedInput.Scroll(new(0, -20));
            game.Play(1);
        }
    }

    [Fact]
    public void A_page_begins_at_its_top_where_the_explained_setting_is()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Display").Hover("Shadows");
        SimulatedInput.Scroll(new(0, -20));
        game.Play(1);
        Assert.Equal(0, GameHost.Find<ScrollView>("").NormalizedPosition.Y, tolerance: 0.01);
        game.Click("Settings_Tab_Sound").Click("Settings_Tab_Display").Play(0.5f);
        Assert.Equal(1, GameHost.Find<ScrollView>("").NormalizedPosition.Y, tolerance: 0.01);
    }

    [Fact]
    public void Only_a_setting_that_changes_the_world_comes_with_a_view_of_it_which_shows_every_pixel()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Display");
        AssertViewFits();
        SimulatedInput.ResizeWindow(new(1100, 900));
        AssertViewFits();

        game.Hover("UpscaleUI");
        Assert.Empty(GetViews());

        static List<RawImage> GetViews() => UIManager.GetScreen<SettingsScreen>().GetAll<RawImage>(activeOnly: true);

        void AssertViewFits()
        {
            game.Hover("Shadows").Play(0.1f);
            var view = Assert.Single(GetViews());
            Assert.Same(GameViewRenderer.renderTexture, view.Target);
            Assert.Equal(0, Vector2.Distance(Vector2.One, view.GetViewportBounds().Size), tolerance: 0.001);
        }
    }

    [Fact]
    public void A_changed_setting_can_be_put_back_by_mouse_and_gamepad()
    {
        game.Click("Menu_Settings").Play(0.5f);
        game.Press(gamepad, GamepadElement.DPadRight);                     // takes over from the mouse
        game.Press(gamepad, GamepadElement.DPadRight);
        Assert.Equal(0.85f, SettingID.MasterVolume.GetValue(0f), tolerance: 0.001);
        game.Press(gamepad, GamepadElement.West);
        Assert.Equal(0.8f, SettingID.MasterVolume.GetValue(0f));
        game.Press(gamepad, GamepadElement.West);                          // nothing is left to put back

        game.Press(gamepad, GamepadElement.DPadLeft);
        game.Click("MasterVolume").Click("reset");                         // the first only takes over
        Assert.Equal(0.8f, SettingID.MasterVolume.GetValue(0f));
        Assert.Throws<PlayerFailedException>(() => GameHost.Find<RoundButton>("reset"));
    }

    [Fact]
    public void Keys_go_on_from_the_line_or_page_that_the_mouse_has_clicked()
    {
        game.Click("Menu_Settings").Play(1);
        DragSlider("MusicVolume", from: 0.5f, to: 0.3f);
        game.Press(Key.Down);                                               // only takes over
        Assert.Equal("MusicVolume", NavigatableBase.currentElement!.Object.Name);

        game.Click("Settings_Tab_Controls").Click("Settings_Tab_Controls").Press(Key.Down);
        Assert.Equal("CameraControlType", NavigatableBase.currentElement.Object.Name);
    }

    [Fact]
    public void Everything_is_put_back_only_after_a_yes()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Game").Click("SkipTutorial");
        game.Click("Settings_Reset_All").Click("Cancel").Play(0.5f);
        Assert.True(SettingID.SkipTutorial.GetValue(false));
        game.Click("Settings_Reset_All").Play(0.5f);
        Assert.Equal(1, GameHost.Find<UIObject>("Question").Alpha);         // also the second time
        game.Click("Confirm").Play(0.5f);
        Assert.False(SettingID.SkipTutorial.GetValue(true));
    }

    [Fact]
    public void With_vertical_sync_only_frame_rates_in_step_with_the_monitor_are_offered()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Display");
        Assert.Equal([60, 30, 30], StepDown());
        SettingsManager.Instance!.TryReset(SettingID.TargetFrameRate);
        SettingID.Vsync.TrySetValue(false);
        Assert.Equal([60, 50, 40], StepDown());

        SettingID.TargetFrameRate.TrySetValue(40f);
        SettingID.Vsync.TrySetValue(true);
        Assert.Equal((40, 30), (SettingID.TargetFrameRate.GetValue(0f), Display.FrameRateLimit));

        float[] StepDown()
        {
            var slider = GameHost.Find<SettingRow>("TargetFrameRate").Get<NavigatableSlider>()!;
            return [Read(), Step(), Step()];

            float Read() => SettingID.TargetFrameRate.GetValue(0f);

            float Step()
            {
                slider.ResetStepIncrease();
                slider.OnMove(new(-Vector2.UnitX, MoveDirection.Left));
                return Read();
            }
        }
    }

    [Fact]
    public void Cancelling_the_colour_editor_brings_the_former_colour_back_exactly()
    {
        var former = Genre.Kids.ToColor();
        game.Click("Menu_Settings").Click("Settings_Tab_Colours").Click("KidsColor").Play(0.5f);
        Assert.Equal(former, Genre.Kids.ToColor());

        game.Click("Settings_Hue").Click("Settings_Saturation");
        game.Press(gamepad, GamepadElement.DPadLeft).Press(gamepad, GamepadElement.DPadDown);
        game.Press(gamepad, GamepadElement.DPadRight);
        Assert.NotEqual(former, Genre.Kids.ToColor());
        game.Press(gamepad, GamepadElement.East);
        Assert.Equal(former, Genre.Kids.ToColor());
    }

    [Fact]
    public void A_hue_can_be_chosen_anywhere_on_its_slider()
    {
        SettingID.CrimeColor.GetBehavior<ColorSettingValue>()!.Value = "#FF0000";
        game.Click("Menu_Settings").Click("Settings_Tab_Colours").Click("KidsColor").Play(0.5f);
        var slider = GameHost.Find<UIObject>("Settings_Hue").GetInChildren<Slider>()!;
        slider.Value = slider.Max;
        Assert.Equal(slider.Max, slider.Value);

        slider.Value = 1;
        game.Click("Settings_Keep_Colour").Play(0.5f).Click("CrimeColor").Play(0.5f);
        slider.Value = slider.Max / 2;
        Assert.Equal("#00FFFF", Genre.Crime.ToColor());
    }

    [Fact]
    public void The_icon_of_a_genre_follows_its_colour_on_the_page_and_in_the_colour_editor()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Colours").Click("KidsColor").Play(0.5f).Click("Settings_Hue");
        var icon = Genre.Kids.ToSprite();
        Assert.NotEqual("icons/genre-kids", icon.Name);
        Assert.Equal([icon, icon], World.GetAll<Image>(activeOnly: true)
            .Select(static image => image.Picture)
            .Where(static picture => picture?.Name.StartsWith("icons/genre-kids", StringComparison.Ordinal) == true));
    }

    [Fact]
    public void The_language_changes_while_the_screen_is_open()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Game").Click("next").Play(0.1f);
        game.Until(static () => !LocalizationManager.IsSwitchingLanguage).Play(1);
        var texts = World.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText).ToList();
        Assert.Contains("Sprache", texts);
        Assert.Contains("Deutsch", texts);
        Assert.Contains("15 s", texts);
    }

    void ChooseFullScreen()
    {
        game.Click("Menu_Settings").Click("Settings_Tab_Display").Hover("FullscreenMode");
        game.Press(gamepad, GamepadElement.DPadLeft).Press(gamepad, GamepadElement.DPadLeft);
        Assert.Equal(WindowMode.Windowed, Mode);
        game.Press(gamepad, GamepadElement.South);
    }
}
