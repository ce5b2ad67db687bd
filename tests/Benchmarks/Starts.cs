using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

static partial class Starts
{
    /// <summary>Starts the real game a few times, without a display or a sound device, and asks its log.</summary>
    public static void Run()
    {
        string data = Directory.CreateTempSubdirectory().FullName;
        var starts = Enumerable.Range(0, 5).Select(_ => Start(data)).ToArray();
        Directory.Delete(data, recursive: true);
        Figure.Tell("from the start of the program to the first frame", starts.Select(static start => start.FirstFrame).Order().ElementAt(2), 600, "ms");
        Figure.Tell("    and until the main menu can be used", starts.Select(static start => start.Menu).Order().ElementAt(2), 1500, "ms");

        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(3);
        Figure.PerCall("a frame of the main menu while nobody does anything, without drawing", 50, static () => Frame.Step(1 / 60f), calls: 100, bytes: 0);
    }

    static (double FirstFrame, double Menu) Start(string data)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Wrenfold"), ["--data", data, "--seconds", "60"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
        using var game = Process.Start(start)!;
        game.ErrorDataReceived += static (_, _) => { };
        game.BeginErrorReadLine();
        string log = "";
        while (!Completed.IsMatch(log) && game.StandardOutput.ReadLine() is { } line) log += line + '\n';
        game.Kill();
        game.WaitForExit();
        return (Find(FirstFrame), Find(Completed) * 1000);

        double Find(Regex line) => line.Match(log) is { Success: true } found ? double.Parse(found.Groups[1].Value, CultureInfo.InvariantCulture)
            : throw new InvalidOperationException($"the game did not start:\n{log}");
    }

    [GeneratedRegex(@"first frame came after (\d+) ms")] static partial Regex FirstFrame { get; }
    [GeneratedRegex(@"Completed Async Initizalization at ([\d.]+)")] static partial Regex Completed { get; }
}
