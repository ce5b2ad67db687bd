/*
 * Publishes the game into a temporary folder, starts it there several times and reports medians of
 * two moments. The moments are found by reading the game's log from its standard output, with one
 * stopwatch per start, so both count from just before the process is created. The project path is
 * relative, so the working directory must be the root of the repository.
 */
using System.Diagnostics;

namespace Benchmarks;

/// <summary>Publishes the game as players get it, and starts it a few times without a display or a sound device.</summary>
static class Starts
{
    const int Rounds = 7;

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("benchmark").FullName;
        Publish(folder);
        // The array forces all starts to run here, one after another. A lazy query would run them
        // only after the folder is deleted, and again for each median.
        var starts = Enumerable.Range(0, Rounds).Select(_ => Start(folder)).ToArray();
        Directory.Delete(folder, recursive: true);
        Figure.Tell("from the start of the program to the first frame", Figure.Median(starts.Select(static start => start.FirstFrame)), 600, "ms");
        Figure.Tell("    and until the main menu can be used", Figure.Median(starts.Select(static start => start.Menu)), 1500, "ms");
    }

    static void Publish(string folder)
    {
        using var tool = Process.Start(new ProcessStartInfo("dotnet", ["publish", "src/Game", "-o", folder]) { RedirectStandardOutput = true })!;
        // Reads to the end before waiting, since a full pipe would block the tool and the wait
        // would never end.
        string said = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        if (tool.ExitCode != 0) throw new InvalidOperationException($"the game could not be published:\n{said}");
    }

    static (double FirstFrame, double Menu) Start(string folder)
    {
        var start = new ProcessStartInfo(Path.Combine(folder, "Wrenfold"), ["--data", Path.Combine(folder, "data"), "--seconds", "60"])
        {
            RedirectStandardOutput = true, Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy" },
        };
        var watch = Stopwatch.StartNew();
        using var game = Process.Start(start)!;
        // The two are evaluated from left to right and each consumes the lines it reads, so the
        // first message must be logged before the second.
        var moments = (UntilLogged("The first frame came"), UntilLogged("Completed Async Initizalization"));
        game.Kill();
        game.WaitForExit();
        return moments;

        double UntilLogged(string words)
        {
            // ReadLine returns null once the game has closed its output, which ends the loop and
            // leads to the exception.
            while (game.StandardOutput.ReadLine() is { } line)
                if (line.Contains(words, StringComparison.Ordinal)) return watch.Elapsed.TotalMilliseconds;
            throw new InvalidOperationException($"the game ended before it logged '{words}'");
        }
    }
}
