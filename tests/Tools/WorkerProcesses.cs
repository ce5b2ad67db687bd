using System.Diagnostics;

namespace Game.Tests;

/// <summary>
/// Runs copies of the current program side by side. A process can play only one game, because the game's services are
/// static.
/// </summary>
public static class WorkerProcesses
{
    /// <summary>
    /// Runs the program once with each list of arguments, on half of the processors, and waits for all. The report of
    /// each process is read as soon as it ends, one at a time.
    /// </summary>
    /// <param name="read">Gets the arguments, what the process has written, and whether it has crashed.</param>
    public static void Run(IEnumerable<string[]> arguments, Action<string[], string, bool> read)
    {
        var gate = new Lock();
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.ForEach(arguments, options, Run);

        void Run(string[] list)
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!, list) { RedirectStandardOutput = true };
            using var process = Process.Start(start)!;
            string output = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            lock (gate) read(list, output, process.ExitCode != 0);
        }
    }
}
