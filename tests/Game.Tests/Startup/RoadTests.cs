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
}
