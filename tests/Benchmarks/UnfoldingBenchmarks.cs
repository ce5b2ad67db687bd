using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>
/// Measures the game's own work while the village of Wrenfold stands up, without a driver that draws.
/// </summary>
static class UnfoldingBenchmarks
{
    const double ShareLimit = 2, LongestLimit = 4;      // milliseconds

    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.PrepareDay(Weather.Sunny);
        foreach (string moment in (string[])["the first time", "the second time"])
        {
            GameState.SetBool("$wrenfoldOpen", false);
            GameState.SetBool("$wagonHome", false);
            game.GoTo("Wrenfold").Play(1);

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
        }
    }
}
