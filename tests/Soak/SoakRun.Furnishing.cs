using Framework;
using Game;
using Game.Tests;

namespace Soak;

// The other kind of run: the shop is furnished at random on the map, and the game is ended in between.
sealed partial class SoakRun
{
    const int MovesPerReport = 1000;
    const double ChanceOfRestart = 0.01;

    /// <summary>Makes a number of random moves, and prints what happened. Returns false at a fault.</summary>
    public bool Furnish(int moves)
    {
        int made = 0;
        return TryPlay(() => $"{made} moves", () =>
        {
            Launch();
            var furnisher = Enter();
            while (made < moves)
            {
                furnisher.Move();
                diary.Note("moves", furnisher.LastMove.Split(':')[0]);
                made++;

                if (made % MovesPerReport == 0) output.WriteLine($"{made} moves");
                if (random.NextDouble() < ChanceOfRestart) furnisher = Restart(furnisher);
            }
        });
    }

    /// <summary>Goes to the map, where the run can be saved at any time.</summary>
    RandomFurnisher Enter()
    {
        GameState.SetBool("Tutorial", false);           // nothing is saved while one of its steps shows
        game.GoTo(SceneLoader.MAP_SCENE);
        var furnisher = new RandomFurnisher(game, random);
        furnisher.Check();
        return furnisher;
    }

    /// <summary>Ends the game in a random way, and compares the shop after the next start.</summary>
    RandomFurnisher Restart(RandomFurnisher furnisher)
    {
        var ending = (GameEnding)random.Next(3);
        diary.Note("end", ending);

        string shop = RandomFurnisher.Describe();
        string weather = WeatherManager.todaysConfig!.name;
        if (ending is GameEnding.Killed)
        {
            var saving = GameSave.TrySave();
            game.Until(() => saving.IsCompleted);
            for (int i = random.Next(10); i > 0; i--) furnisher.Move();         // lost with the game
        }

        game.Restart(ending);
        furnisher = Enter();
        furnisher.TurnWeatherTo(weather);
        string reloadedShop = RandomFurnisher.Describe();
        FaultException.ThrowIf(
            reloadedShop != shop, $"the restart has changed the shop. Before:\n{shop}\nAfter:\n{reloadedShop}");
        return furnisher;
    }
}
