using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Furnishes the wagon at random with all the game's things. The soak tool does the same for longer.</summary>
public sealed class RandomFurnishingTests
{
    [Fact]
    public void Nothing_is_lost_or_doubled_and_no_boost_is_left_over_however_the_shop_is_furnished()
    {
        var random = new Random(1);
        string folder = Directory.CreateTempSubdirectory("wrenfold").FullName;

        string left = "", weather = "";
        for (int session = 0; session < 3; session++)
        {
            using var game = new GameHost(folder).UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);
            if (session == 0)
            {
                foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>()) item.AddToOwned();
            }

            var furnisher = new RandomFurnisher(game, random);
            furnisher.Check();
            if (session > 0)
            {
                furnisher.TurnWeatherTo(weather);
                Assert.Equal(left, RandomFurnisher.Describe());
            }

            for (int move = 0; move < 100; move++) furnisher.Move();

            var saving = GameSave.TrySave();
            game.Until(() => saving.IsCompleted);
            left = RandomFurnisher.Describe();
            weather = WeatherManager.todaysConfig!.name;
        }

        Directory.Delete(folder, recursive: true);
    }
}
