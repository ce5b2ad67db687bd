using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the services that watch over the player in the background.</summary>
public class BackgroundServiceTests
{
    [Fact]
    public void The_idle_toggle_turns_on_without_input_and_off_with_a_key()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Play(60);
        Assert.Equal((true, false), (Is("toggle_IsIdle"), Is("toggle_IsAway")));
        SimulatedInput.Press(Key.Enter);
        game.Play(0.1f);
        SimulatedInput.Release(Key.Enter);
        Assert.False(Is("toggle_IsIdle"));

        static bool Is(string toggle) => CMSManager.Get<ScriptableToggle>(toggle).on;
    }

    [Fact]
    public void The_wren_sings_by_itself_when_nobody_has_pressed_anything_for_half_a_minute()
    {
        using var game = new GameHost { FrameSeconds = 1 / 20f };
        game.UntilIn("MainMenu").GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase);
        game.Press(Key.Enter).Play(29);
        Assert.False(IsSinging());
        game.Play(1.5f);
        Assert.True(IsSinging());

        static bool IsSinging() => AudioEffect.GetPoolLogString().Contains("sound_WrenAlone");
    }

    [Fact]
    public void In_an_exhibition_a_key_chord_returns_to_the_main_menu()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        new ExpoManager().Connect();

        game.Press(Key.R);
        Assert.False(GameResetter.isReloading);

        game.Press(Key.LeftControl, Key.R);
        Assert.True(GameResetter.isReloading);
        game.UntilIn("MainMenu");
    }

    [Theory]
    [InlineData("MainMenu", true)]
    [InlineData("Map", false)]                  // the same visitor, in another run
    public void An_exhibition_resets_its_settings_for_each_visitor(string scene, bool isReset)
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        GameSave.Instance!.StageAndSaveAllLoadedInstances();            // without a run, each start ends in the menu
        float usualVolume = GetVolume(), changedVolume = usualVolume / 2;
        SettingID.MasterVolume.TrySetValue(changedVolume);

        GameResetter.ReloadGame(scene);
        game.Until(static () => GameInitializerManaged.initializing);
        new ExpoManager { settingsToResetOnReload = [SettingID.MasterVolume] }.Connect();
        game.UntilIn(scene);
        Assert.Equal(isReset ? usualVolume : changedVolume, GetVolume());

        static float GetVolume() => SettingID.MasterVolume.GetValue(0f);
    }
}
