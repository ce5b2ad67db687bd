/*
 * Plays the recommendation screen through opening, selecting, recommending and closing in a
 * running market, then times single calls and idle frames. The window, the stocked shelves and the
 * visitor come first, because all later measurements share them. Each round sends the four steps
 * through TimeLongestFrame in order, since a step needs the screen as the one before left it.
 */
using System.Diagnostics;
using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>
/// Measures picking a taste, and the frames of the recommendation screen, with 96 books on the shelves.
/// </summary>
static class AdviceBenchmarks
{
    const int Rounds = 9;

    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Figure.MeasureOnce("filling the catalogues again", 2, BookProfileMap.LoadBookProfileMaps);

        TestShop.Fill();
        game.GoTo("MarketSquare").Play(1);
        var template = CMSManager.Get<VisitorTemplate>("visitor_ShoreLeave");
        var manager = TestAdvice.Manager;
        var visitor = Location.Current!.VisitorSpawnerInstance!.CreateVisitor(template);
        game.Play(3);

        // By now the visitor has been given a taste once, for the offer.
        var taste = template.GetInstance(Genre.Travel)!;
        (string What, Action Act)[] steps =
        [
            ("opening the screen", Open),
            ("selecting a book", () => manager.SelectedBook = TestAdvice.ShownBooks.MaxBy(TestAdvice.GetFit)),
            ("recommending it", manager.Recommend),
            ("closing the screen", manager.Close),
        ];
        // The lists play each step at once, in order and only once. Left lazy, every later read of
        // round[i] would play steps again.
        var rounds = Enumerable.Range(0, Rounds)
            .Select(_ => steps.Select(step => TimeLongestFrame(step.Act)).ToList())
            .ToList();
        foreach (var (i, step) in steps.Index())
        {
            // Round 0 is in here too, but one slow value among nine hardly moves the median.
            double median = Figure.Median(rounds.Select(round => round[i]));
            Figure.Report($"longest frame of {step.What}, median", median, 4, "ms");
            Figure.Report("    the first time, with compiling", rounds[0][i], 50, "ms");
        }

        Figure.MeasurePerCall("picking a taste", 2000, () => template.GetInstance(Genre.Travel), calls: 200);
        Figure.MeasurePerCall("wording a request", 1000, () => _ = new RecommendationRequest(taste, template), 200);

        // The last round closed the screen, so it is opened again, and three seconds of play let
        // the opening pass before frames count as idle.
        Open();
        manager.SelectedBook = TestAdvice.ShownBooks.First();
        game.Play(3);
        Figure.MeasurePerCall("an idle frame", 2000, static () => Frame.Step(1 / 60f), calls: 20, bytes: 0);

        void Open()
        {
            manager.source = visitor;
            manager.RequestAndStart(new(template.GetInstance(Genre.Travel)!, template));
        }
    }

    /// <summary>Returns the longest frame, in milliseconds, of an action and the half second that follows it.</summary>
    static double TimeLongestFrame(Action action)
    {
        double longest = 0;
        for (int frame = 0; frame < 30; frame++)
        {
            // Taken before the action, so that frame 0 holds the action's own cost as well as its
            // step.
            long start = Stopwatch.GetTimestamp();
            if (frame == 0) action();
            Frame.Step(1 / 60f);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        return longest;
    }
}
