using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays the real game from start-up to the map and back through restarts.</summary>
public class RestartTests
{
    [Fact]
    public void Books_keep_the_titles_on_their_spines_after_a_restart()
    {
        using var game = new GameHost().UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        Assert.Equal(0, GetTitleIndexOfFirstBook());

        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
        Assert.Equal(0, GetTitleIndexOfFirstBook());

        static int GetTitleIndexOfFirstBook() =>
            BookSpines.GetTitleIndex(CMSManager.AllAssets.OfType<BookProfile>().First());
    }

    [Fact]
    public void Returning_to_the_main_menu_saves_the_run_and_loads_it_again()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1");
        game.UntilIn("Map");
        GameState.SetInt("Pears", 3);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
        Assert.Equal((3, "Map"), (GameState.GetInt("Pears"), GameSave.Instance!.startScene));
        Assert.False(GameResetter.isReloading);
    }

    [Fact]
    public void Play_time_stops_during_a_pause_and_is_recorded_when_saving()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Play(5.5f);
        Clock.Scale = 0;
        game.Play(3);
        Assert.Equal(0, GameSave.Instance!.secondsPlayed);
        Assert.Equal(5, GameSave.Instance.Capture().secondsPlayed);
    }

    [Fact]
    public void Visiting_every_scene_in_several_runs_logs_no_warning()
    {
        using var game = new GameHost();
        LogReceiver.Receive(LogLevel.Message, new('.', 500_000));       // a full log is cleared: now, and not halfway
        foreach (string slot in (string[])["Slot_1", "Slot_2", "Slot_1"])       // current, new, then an earlier run
        {
            game.UntilIn("MainMenu").Click(slot).UntilIn("Map");
            Date.Today.Add(Date.WEEKDAYS);                                      // the harbour opens on the fifth day
            foreach (var location in LocationTemplate.All) location.Unlock();
            GameState.Instance.selectedLocation = "location_Harbour";

            foreach (string scene in GameScenes.GetAddresses(CMSManager.AllAssets).Except(["MainMenu"]).Append("Map"))
            {
                _ = SceneLoader.LoadScene(scene);
                game.UntilIn(scene);
            }
            game.ConfirmPopUps().Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading);
        }
        game.UntilIn("MainMenu");
        Assert.DoesNotMatch("(?m)^(Warning|Error|Exception): ", LogReceiver.GetLog());
    }

    [Fact]
    public void A_restart_into_a_given_save_plays_that_save()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        var state = new GameState { intDictionary = { ["Pears"] = 5 } };
        GameResetter.LoadFromSave(new GameSave { id = 3, startScene = "Map" }.WithObjects([state]));
        game.UntilIn("Map");
        Assert.Equal((3, 5), (GameSave.Instance!.id, GameState.GetInt("Pears")));
    }

    [Fact]
    public void A_premade_save_begins_in_a_free_slot_and_replaces_a_run_only_after_a_question()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        var template = new TemplateSave { objects = [new GameState { intDictionary = { ["Pears"] = 5 } }] };

        for (int slot = 1; slot <= SaveManager.SAVE_COUNT; slot++)
        {
            Assert.Equal(slot, GameSave.Instance!.id);
            GameSave.Instance.StageAndSaveAllLoadedInstances();
            if (slot < SaveManager.SAVE_COUNT) Restart();
        }

        GameState.SetInt("Pears", 6);
        GameResetter.LoadFromTemplate(template);
        Assert.True(Alert.IsOpen);
        game.Play(0.5f).Press(Key.Enter).Play(0.5f);            // Cancel has the focus
        Assert.Equal((false, 6), (GameResetter.isReloading, GameState.GetInt("Pears")));

        GameResetter.LoadFromTemplate(template);
        game.Play(0.5f).Press(Key.Right).Press(Key.Enter).Until(static () => GameResetter.isReloading).UntilIn("Map");
        Assert.Equal((3, 5), (GameSave.Instance!.id, GameState.GetInt("Pears")));

        void Restart()
        {
            GameResetter.LoadFromTemplate(template);
            game.Until(static () => GameResetter.isReloading).UntilIn("Map");
        }
    }
}
