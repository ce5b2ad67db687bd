using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Year;

/// <summary>
/// Plays the same run side by side in two processes, one of which ends the game and starts it again wherever it saves,
/// and stops on the first morning on which they differ.
/// </summary>
sealed class LeavingTrial(string player, int seed, int days) : IDisposable
{
    const int MaxDifferences = 30;

    readonly Process staying = Start("stay", player, seed, days);
    readonly Process leaving = Start("leave", player, seed, days);

    /// <summary>Compares all mornings, and prints how it went. Returns whether leaving has changed nothing.</summary>
    public bool Run()
    {
        for (int day = 1; day <= days; day++)
        {
            string? stayed = staying.StandardOutput.ReadLine();
            string? left = leaving.StandardOutput.ReadLine();
            if (stayed is null || left is null)
            {
                string way = left is null ? "after leaving" : "without leaving";
                Console.WriteLine($"{player}: day {day} did not end {way}");
                return false;
            }

            string[] differences = [.. SavedObjects.Compare(JsonNode.Parse(stayed), JsonNode.Parse(left))];
            if (differences.Length == 0) continue;

            Console.WriteLine(
                $"{player}: {differences.Length} differences after day {day}, without leaving | after leaving");
            foreach (string difference in differences.Take(MaxDifferences)) Console.WriteLine($"    {difference}");
            return false;
        }

        Console.WriteLine($"{player}: leaving the game has changed nothing in {days} days");
        staying.WaitForExit();
        leaving.WaitForExit();
        return true;
    }

    public void Dispose()
    {
        foreach (var process in (Process[])[staying, leaving])
        {
            process.Kill();             // does nothing to one that has ended
            process.Dispose();
        }
    }

    static Process Start(string way, string player, int seed, int days) =>
        Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [way, player, $"{seed}", $"{days}"])
        {
            RedirectStandardOutput = true,
        })!;
}
