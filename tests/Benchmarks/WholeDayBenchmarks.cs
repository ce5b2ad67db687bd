using System.Diagnostics;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>Measures how fast the rules run: whole shop days without a window, at 60 frames a game second.</summary>
static class WholeDayBenchmarks
{
    const int Days = 9, WarmUpDays = 3;
    const int Visitors = 24;
    const double LimitMilliseconds = 600;

    public static void Run()
    {
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);
        Rng.Source = new(1);
        TestCrowd.Invite(Visitors);

        double[] times = [.. Enumerable.Range(0, WarmUpDays + Days).Select(_ => TimeDay(game))];
        double median = Figure.Median(times[WarmUpDays..]);
        Figure.Report($"a day of {Visitors} visitors without a window, map to map", median, LimitMilliseconds, "ms");
    }

    static double TimeDay(GameHost game)
    {
        TestCrowd.PrepareDay(Weather.Rain);
        long start = Stopwatch.GetTimestamp();

        game.Play(1).ConfirmPopUps().Click("MarketSquare").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);
        game.Click("Stocking_Open_Shop").UntilIn("MarketSquare");
        game.OpenShop().CloseShop().TurnPage();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
