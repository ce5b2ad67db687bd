using System.Diagnostics;

namespace Benchmarks;

/// <summary>Measures the time from launch to the first frame and to the menu, as built and as published.</summary>
static class StartupBenchmarks
{
    const int Rounds = 7;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("benchmark").FullName;
        Publish(folder);
        var built = Measure(AppContext.BaseDirectory);
        var published = Measure(folder);
        Directory.Delete(folder, recursive: true);

        Figure.Report("from the start of the program to the first frame", built.FirstFrame, 600, "ms");
        Figure.Report("    the same when it is published", published.FirstFrame, 600, "ms");
        Figure.Report("    and until the main menu can be used then", published.Menu, 1500, "ms");
        Figure.Report("    the same at the first start, which adapts the quality", published.FirstMenu, 3000, "ms");

        (double FirstFrame, double Menu, double FirstMenu) Measure(string home)
        {
            string data = Directory.CreateDirectory(Path.Combine(folder, Path.GetRandomFileName())).FullName;
            var first = Start(home, data);
            var starts = Enumerable.Range(0, Rounds).Select(_ => Start(home, data)).ToArray();
            return (Figure.Median(starts.Select(static start => start.FirstFrame)),
                Figure.Median(starts.Select(static start => start.Menu)),
                first.Menu);
        }
    }

    static void Publish(string folder)
    {
        var start = new ProcessStartInfo("dotnet", ["publish", "src/Game", "-o", folder]);
        start.RedirectStandardOutput = true;
        using var tool = Process.Start(start)!;
        string output = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        if (tool.ExitCode != 0) throw new InvalidOperationException($"the game could not be published:\n{output}");
    }

    static (double FirstFrame, double Menu) Start(string home, string data)
    {
        var start = new ProcessStartInfo(Path.Combine(home, "Wrenfold"), ["--data", data, "--seconds", "60"])
        {
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy" },
        };
        var watch = Stopwatch.StartNew();
        using var game = Process.Start(start)!;
        var moments = (UntilLogged("The first frame came"), UntilLogged("Completed Async Initizalization"));

        // Asked to end, unlike when killed, the game keeps the quality that the first start has chosen.
        Process.Start("kill", [$"{game.Id}"]).WaitForExit();
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        return moments;

        double UntilLogged(string words)
        {
            while (game.StandardOutput.ReadLine() is { } line)
            {
                if (line.Contains(words, StringComparison.Ordinal)) return watch.Elapsed.TotalMilliseconds;
            }
            throw new InvalidOperationException($"the game ended before it logged '{words}'");
        }
    }
}
