using System.Diagnostics;
using Game.Tests;

namespace Crash;

/// <summary>
/// Starts one game process after another on the same data folder and cloud. Each is killed while it uploads a save, or
/// quits by itself. Counts what the following starts find.
/// </summary>
/// <param name="command">
/// The command of the process, <see cref="SharingProcess.Command"/> or <see cref="SharingProcess.SlowCommand"/>.
/// </param>
sealed class CloudTester(string command, int endings)
{
    const int MaxSavesBeforeKill = 5;

    readonly string folder = Directory.CreateTempSubdirectory("crash").FullName;
    TimeSpan uploadTime = TimeSpan.FromMilliseconds(50);

    /// <summary>How often each of the <see cref="Reports"/> was made.</summary>
    public Dictionary<string, int> Counts { get; } = [];

    public void Run()
    {
        RunAccount.InstallPremadeRuns(Path.Combine(folder, "Machine"));
        for (int ending = 0; ending <= endings; ending++) StartAndEnd();

        if (!Counts.ContainsKey(Reports.Silent)) Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs one game process until it quits, or is killed between a save and the end of its upload.</summary>
    void StartAndEnd()
    {
        using var process = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [command, folder, "1"]) { RedirectStandardOutput = true })!;

        bool isKilled = false;
        int savesLeft = Random.Shared.Next(1, MaxSavesBeforeKill + 1);
        var sinceSave = new Stopwatch();
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split(' ') is not [var message, var number] || !int.TryParse(number, out int state)) continue;

            Counts[message] = Counts.GetValueOrDefault(message) + 1;
            if (message == Reports.Silent) Console.WriteLine($"{folder}: silence about state {state}");
            if (message == Reports.Saving && sinceSave.IsRunning) uploadTime = sinceSave.Elapsed;
            if (message != Reports.Saved) continue;

            sinceSave.Restart();
            if (command != SharingProcess.Command || --savesLeft != 0) continue;

            isKilled = true;
            Task.Delay(uploadTime * Random.Shared.NextDouble()).ContinueWith(_ => process.Kill());
        }

        process.WaitForExit();
        if (!isKilled && process.ExitCode != 0) throw new InvalidOperationException($"the game in {folder} has crashed");
    }
}
