/*
 * Opens and closes the newspaper on two days and reports the longest frame of each step. One game
 * and one recorder serve both days, so the first day bears the cost of code that runs for the
 * first time and the second shows what remains. Each day follows a fixed path: map, newspaper,
 * rest, purchases, closing.
 */
using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>Measures the game's own work while the newspaper opens, with a driver that draws nothing.</summary>
static class NewspaperBenchmarks
{
    const double OpeningLimit = 4;              // milliseconds

    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);
        using var recorder = new FrameRecorder(game);
        foreach (int day in (int[])[8, 9])
        {
            _ = GameState.SetDateTo(new(Date.StartDate.TotalDays + day));
            // Pop-ups are confirmed before the key is pressed, and outside the recording, so they
            // are not part of the opening.
            game.GoTo(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps().Play(1);

            double opening = recorder.Record(() => game.Press(Key.V).Play(2)).Max(static frame => frame.Milliseconds);
            Figure.Report($"the longest frame while the newspaper opens on day {day}", opening, OpeningLimit, "ms");

            var resting = recorder.Record(() => game.Play(1));
            // With a limit of 0, doubling it allows nothing more: a single byte fails the run.
            Figure.Report("    allocated by it at rest", FrameRecorder.GetSteadyAllocation(resting), 0, "bytes");

            MeasurePurchases(game, recorder);

            double closing = recorder.Record(() => game.Press(Key.Escape).Play(1)).Max(static frame => frame.Milliseconds);
            Figure.Report("    the longest frame while it closes", closing, OpeningLimit, "ms");
        }
    }

    /// <summary>Measures the card that shows what was bought, from its opening until all is counted.</summary>
    static void MeasurePurchases(GameHost game, FrameRecorder recorder)
    {
        // Set anew on each day, so that purchases of the first day do not reduce the money for the
        // second.
        Inventory.Instance.money.Set(9999);
        foreach (string slot in (string[])["Box1", "Thing1"])
        {
            game.Hover(slot);
            double reveal = recorder.Record(() => game.Click(slot).Play(3)).Max(static frame => frame.Milliseconds);
            Figure.Report($"    the longest frame while {slot} is bought", reveal, OpeningLimit, "ms");
            // Closes the card outside the recording, before the next slot is hovered or the
            // newspaper itself is closed.
            game.Press(Key.Escape).Play(0.5f);
        }
    }
}
