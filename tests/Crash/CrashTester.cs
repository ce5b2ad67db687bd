using System.Diagnostics;
using Game;

namespace Crash;

/// <summary>
/// Starts one game process after another on the same data folder, going round the slots, and kills each at a random
/// moment of a save. Counts the states that the following starts find.
/// </summary>
sealed class CrashTester(int kills)
{
    const int MaxSavesBeforeKill = 5;

    readonly string folder = Directory.CreateTempSubdirectory("crash").FullName;

    // For each slot, the numbers of the last state that was saved and of the last whose save was begun.
    readonly (int Saved, int Begun)[] slots = new (int, int)[SaveManager.SAVE_COUNT];

    public int RunsBeforeSave { get; private set; }
    public int RunsAfterSave { get; private set; }
    public int RunsLost { get; private set; }

    public void Run()
    {
        for (int kill = 0; kill < kills;)
        {
            if (StartAndKill(kill % slots.Length)) kill++;
        }

        // One more start for each slot, to check what the last kills left.
        for (int slot = 0; slot < slots.Length; slot++) StartAndKill(slot);

        if (RunsLost == 0) Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs one game process until it is killed. Returns false if the kill fell between two saves.</summary>
    bool StartAndKill(int slot)
    {
        string[] arguments = [SavingProcess.Command, folder, $"{slot + 1}"];
        using var process = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true })!;

        bool isSaving = false;
        bool isKilled = false;
        int savesLeft = Random.Shared.Next(1, MaxSavesBeforeKill + 1);
        var sinceLastSave = Stopwatch.StartNew();

        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split(' ') is not [var message, var number] || !int.TryParse(number, out int state)) continue;

            isSaving = message == SavingProcess.Saving;
            switch (message)
            {
                case SavingProcess.Saving:
                    slots[slot].Begun = state;

                    // This save will take about as long as the last one did.
                    if (savesLeft == 0) KillAfter(sinceLastSave.Elapsed * Random.Shared.NextDouble());
                    savesLeft--;
                    sinceLastSave.Restart();
                    break;
                case SavingProcess.Saved:
                    slots[slot].Saved = state;
                    break;
                case SavingProcess.Found or SavingProcess.Mixed or SavingProcess.Torn:
                    Count(slot, message, state);
                    slots[slot] = (state, state);
                    break;
            }
        }

        if (!isKilled) throw new InvalidOperationException($"the game in slot {slot + 1} of {folder} ended by itself");
        return isSaving;

        void KillAfter(TimeSpan delay) => Task.Delay(delay).ContinueWith(_ =>
        {
            isKilled = true;
            process.Kill();
        });
    }

    /// <summary>Counts the state that a start found as the one before the kill, the one after it, or a loss.</summary>
    void Count(int slot, string message, int state)
    {
        var (saved, begun) = slots[slot];
        bool isSound = message == SavingProcess.Found;
        if (isSound && state == saved && saved == begun) return;        // nothing was being written

        if (isSound && state == saved) RunsBeforeSave++;
        else if (isSound && state == begun) RunsAfterSave++;
        else
        {
            RunsLost++;
            Console.WriteLine(
                $"slot {slot + 1} in {folder}: {message} {state}, but {saved} was saved and {begun} begun");
        }
    }
}
