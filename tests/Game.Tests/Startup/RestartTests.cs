using Engine;
using Xunit;

namespace Game.Tests;

public class RoadTests
{
    [Fact]
    public void From_the_start_to_the_map_and_back_and_the_next_start_finds_the_run()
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
    public void The_time_played_rests_with_the_game_and_is_that_of_the_last_save()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Play(5.5f);
        Clock.Scale = 0;
        game.Play(3);
        Assert.Equal(0, GameSave.Instance!.secondsPlayed);
        Assert.Equal(5, GameSave.Instance.Capture().secondsPlayed);
    }

    [Fact]
    public void An_ordinary_evening_gives_no_cause_for_a_warning()
    {
        using var game = new GameHost();
        int before = LogReceiver.GetLog().Length;
        foreach (string slot in (string[])["Slot_1", "Slot_2", "Slot_1"])           // the present run, a new one, an old one
        {
            game.UntilIn("MainMenu").Click(slot).UntilIn("Map");
            foreach (string scene in GameScenes.Addresses.Except(["MainMenu"]).Append("Map"))
            {
                _ = SceneLoader.LoadScene(scene);
                game.UntilIn(scene);
            }
            game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading);
        }
        game.UntilIn("MainMenu");
        Assert.DoesNotMatch("(?m)^(Warning|Error|Exception): ", LogReceiver.GetLog()[before..]);
    }

    [Fact]
    public void A_run_that_is_handed_over_is_played_whatever_lies_on_the_disk()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        GameResetter.LoadFromSave(new GameSave { id = 3, startScene = "Map" }.WithObjects([new GameState { intDictionary = { ["Pears"] = 5 } }]));
        game.UntilIn("Map");
        Assert.Equal((3, 5), (GameSave.Instance!.id, GameState.GetInt("Pears")));
    }
}
