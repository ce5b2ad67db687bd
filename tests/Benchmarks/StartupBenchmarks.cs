using System.Diagnostics;
using Framework;

namespace Benchmarks;

/// <summary>
/// Measures the time from launch to the first frame and to the menu, with a late save. The published game takes turns
/// with an empty window, so that the state of the machine affects both alike.
/// </summary>
static class StartupBenchmarks
{
    const int Rounds = 7;
    const string LateSave = "EveOfTheEnding";
    const string FirstFrame = "The first frame came", MenuIsReady = "Completed Async Initizalization";

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("benchmark").FullName;
        string published = Publish("src/Game", folder);
        string emptyWindow = Publish("tests/EmptyWindow", folder);

        var built = StartGame(AppContext.BaseDirectory, CreateData(folder));
        string data = CreateData(folder);
        var first = StartGame(published, data);
        var starts = new (double Empty, double Frame, double Menu)[Rounds];
        for (int i = 0; i < Rounds; i++)
        {
            double empty = Start(Path.Combine(emptyWindow, "EmptyWindow"), [], FirstFrame)[0];
            var (frame, menu) = StartGame(published, data);
            starts[i] = (empty, frame, menu);
        }
        Directory.Delete(folder, recursive: true);

        double emptyFrame = Figure.Median(starts.Select(static start => start.Empty));
        double firstFrame = Figure.Median(starts.Select(static start => start.Frame));
        double usableMenu = Figure.Median(starts.Select(static start => start.Menu));
        Figure.Report("from the start of the program to the first frame", built.Frame, 600, "ms");
        Figure.Report("    the same when it is published", firstFrame, 600, "ms");
        Figure.Report("    compared with an empty window", firstFrame / emptyFrame, 3.5, "times");
        Figure.Report("    and until the main menu can be used then", usableMenu, 1500, "ms");
        Figure.Report("    the same at the first start, which adapts the quality", first.Menu, 3000, "ms");
    }

    /// <summary>Publishes a project into a subfolder, and returns that.</summary>
    static string Publish(string project, string folder)
    {
        string target = Path.Combine(folder, Path.GetFileName(project));
        var start = new ProcessStartInfo("dotnet", ["publish", project, "-o", target]);
        start.RedirectStandardOutput = true;
        using var tool = Process.Start(start)!;
        string output = tool.StandardOutput.ReadToEnd();
        tool.WaitForExit();
        if (tool.ExitCode != 0) throw new InvalidOperationException($"{project} could not be published:\n{output}");
        return target;
    }

    /// <summary>Creates a data folder for the game that holds only a late save.</summary>
    static string CreateData(string folder)
    {
        string data = Path.Combine(folder, Path.GetRandomFileName());
        string save = Path.Combine(data, GameSave.ToSaveFile(id: 1));
        Directory.CreateDirectory(Path.GetDirectoryName(save)!);
        File.WriteAllText(save, PremadeSave.Read(LateSave).ToText());
        return data;
    }

    static (double Frame, double Menu) StartGame(string home, string data)
    {
        string program = Path.Combine(home, "Wrenfold");
        double[] moments = Start(program, ["--data", data, "--seconds", "60"], FirstFrame, MenuIsReady);
        return (moments[0], moments[1]);
    }

    /// <summary>
    /// Starts a program, waits until it has logged some words one after another, and ends it. Returns the milliseconds
    /// from its start to each of them.
    /// </summary>
    static double[] Start(string program, string[] arguments, params string[] expectedWords)
    {
        var start = new ProcessStartInfo(program, arguments)
        {
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy" },
        };
        var watch = Stopwatch.StartNew();
        using var process = Process.Start(start)!;
        double[] moments = Array.ConvertAll(expectedWords, UntilLogged);

        // Asked to end, unlike when killed, the game keeps the quality that the first start has chosen.
        Process.Start("kill", [$"{process.Id}"]).WaitForExit();
        process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return moments;

        double UntilLogged(string words)
        {
            while (process.StandardOutput.ReadLine() is { } line)
            {
                if (line.Contains(words, StringComparison.Ordinal)) return watch.Elapsed.TotalMilliseconds;
            }
            throw new InvalidOperationException($"{program} ended before it logged '{words}'");
        }
    }
}
