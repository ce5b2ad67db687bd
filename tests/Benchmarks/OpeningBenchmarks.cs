using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>
/// Measures the longest frame while the doors' prompts and the day's sums appear, with a driver that draws nothing. The
/// first day includes JIT compilation.
/// </summary>
static class OpeningBenchmarks
{
    const double LimitMilliseconds = 4;

    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        var isOpen = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen");

        foreach (string day in (string[])["first day", "second day"])
        {
            game.GoTo("MarketSquare");
            Measure($"{day}: the doors begin to wait", frames: 30);

            game.OpenShop();
            Measure($"{day}: the doors swing open", frames: 80);

            game.UntilPhase(LocationStateType.ClosingPhase).Until(() => !isOpen.on);
            game.Click("Close_left").Click("Close_right");
            Measure($"{day}: the doors shut, and the sums open", frames: 360);

            game.Click("Day_Turn_Page").UntilIn(SceneLoader.MAP_SCENE);
        }
    }

    static void Measure(string what, int frames)
    {
        double longest = Enumerable.Range(0, frames).Max(static _ => Figure.TimeDrawnFrame());
        Figure.Report(what, longest, LimitMilliseconds, "ms");
    }
}
