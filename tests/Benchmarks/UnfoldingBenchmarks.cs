using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>
/// Measures the game's own work while the village of Wrenfold stands up, without a driver that draws.
/// </summary>
static class UnfoldingBenchmarks
{
    const double ShareLimit = 2, LongestLimit = 4, BlackLimit = 100;      // milliseconds

    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.PrepareDay(Weather.Sunny);
        foreach (string moment in (string[])["the first time", "the second time"])
        {
            GameState.SetBool("$wrenfoldOpen", false);
            GameState.SetBool("$wagonHome", false);
            GameState.SetInt("$isoldeStep", 4);
            game.GoTo("Wrenfold").Play(1);
            GameState.SetInt("$isoldeStep", 5);

            using var recorder = new FrameRecorder(game);
            var timeline = CMSManager.Get<Timeline>("timeline_Unfolding");
            GameState.SetBool("$wrenfoldOpen", true);
            CutsceneDialogueCommands.PlayTimeline(timeline.name, 0);
            game.Play(timeline.Duration);

            double[] frames = [.. recorder.Samples.Select(static frame => frame.Milliseconds).Order()];
            double share = frames[frames.Length * 99 / 100];
            Figure.Report($"99 in 100 frames of the unfolding, {moment}", share, ShareLimit, "ms");
            Figure.Report("    the longest", frames[^1], LongestLimit, "ms");
            long allocated = FrameRecorder.GetSteadyAllocation(recorder.Samples);
            Figure.Report("    allocated in frame after frame", allocated, 0, "bytes");
            Figure.Report("    draw calls", recorder.Samples.Max(static frame => frame.DrawCalls), 100, "calls");
            Figure.Report("    black while the village takes the road's place", TimeHomecoming(), BlackLimit, "ms");
        }
    }

    /// <summary>
    /// Sends the wagon into the village as a dialogue does, and returns the real milliseconds until it is shown there.
    /// </summary>
    static double TimeHomecoming()
    {
        GameState.SetBool("$wagonHome", true);
        double total = Figure.TimeDrawnFrame();                     // conditions are asked at the end of the frame
        var village = SceneObjectLoadingFence.WhenLoaded();
        while (!village.IsDone) total += Figure.TimeDrawnFrame();
        return total + Figure.TimeDrawnFrame();
    }
}
