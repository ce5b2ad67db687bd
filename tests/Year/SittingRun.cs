using System.Diagnostics;
using Engine;
using Framework;
using Game;
using Game.Tests;

namespace Year;

/// <summary>
/// Plays many days in one sitting, in a hidden window, and prints the memory in use. It must hardly grow after the
/// tenth day.
/// </summary>
static class SittingRun
{
    const int DaysBetweenFigures = 10;
    const int FramesBetweenViews = 500;
    const double MaxGrowth = 1.1;

    /// <summary>Plays the days in a process of their own. Returns its exit code.</summary>
    public static int Start(int days)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["sit", $"{days}"]);

        // Software OpenGL keeps its textures in the memory of the process. Here it does all but paint, to be fast.
        start.Environment["LIBGL_ALWAYS_SOFTWARE"] = "1";
        start.Environment["LP_NO_RAST"] = "1";
        using var process = Process.Start(start)!;
        process.WaitForExit();
        return process.ExitCode;
    }

    /// <summary>Plays the days in this process. Returns whether its memory has hardly grown.</summary>
    public static bool Play(int days)
    {
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);            // silences the game's log
        Rng.Source = new(1);
        MainThread.WaitsForWorkers = true;
        ScriptableEvent.GetRealTime = static () => (float)Clock.UnscaledTime;
        GameHost.RecordInitialState();
        GameHost.OpenWindow(1920, 1080);

        using var game = new GameHost { HasStory = true, BeginsAtFirstPlace = true, FrameSeconds = 0.1f };
        game.OnFrameStarting += ShowWorld;
        using var mouse = new MousePlayer(game);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        mouse.Press("Slot_1");

        var player = YearRun.CreatePlayer(YearRun.Attentive, game, mouse, new(1));
        var processSizes = new List<long>();
        for (int day = 1; day <= days; day++)
        {
            player.PlayDay();
            if (day % DaysBetweenFigures != 0) continue;

            long objects = GC.GetTotalMemory(forceFullCollection: true);
            long process = Environment.WorkingSet;
            processSizes.Add(process);
            output.WriteLine(
                $"day {day}: process {InMegabytes(process)}, objects {InMegabytes(objects)}, "
                + $"textures {InMegabytes(Gpu.TextureBytes)}");
        }

        return processSizes.Count == 0 || processSizes[^1] <= MaxGrowth * processSizes[0];
    }

    static string InMegabytes(long bytes) => $"{bytes / 1e6:0} MB";

    /// <summary>Leaves out most pictures of the world while the shop is open, as they take long.</summary>
    static void ShowWorld()
    {
        bool isDue = !Location.IsOnLocation || Clock.Frame % FramesBetweenViews == 0;
        MainCamera.transform?.Get<MainCamera>()!.SetCameraEnabled(isDue);
    }
}
