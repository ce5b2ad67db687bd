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
        double[] times = [.. Enumerable.Range(0, 5).Select(_ => FirstFrame(data)).Order()];
        Directory.Delete(data, recursive: true);
        Figure.Tell("from the start of the program to the first frame", times[2], 600, "ms");

        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(3);
        Figure.PerCall("a frame of the main menu while nobody does anything, without drawing", 50, static () => Frame.Step(1 / 60f), calls: 100, bytes: 0);
    }

    static double FirstFrame(string data)
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Wrenfold"), ["--data", data, "--seconds", "0.1"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
        using var game = Process.Start(start)!;
        game.ErrorDataReceived += static (_, _) => { };
        game.BeginErrorReadLine();
        var line = FirstFrameLine().Match(game.StandardOutput.ReadToEnd());
        return line.Success ? double.Parse(line.Groups[1].Value, CultureInfo.InvariantCulture) : throw new InvalidOperationException("the game did not start");
    }

    [GeneratedRegex(@"first frame came after (\d+) ms")]
    private static partial Regex FirstFrameLine();
}
