using System.Diagnostics;
using Game;

namespace Crash;

/// <summary>Ends one game after the other at a random moment, each time in another slot of the same folder.</summary>
sealed class CrashTester(int kills)
{
    const int MostSaves = 5;

    readonly string folder = Directory.CreateTempSubdirectory("crash").FullName;
    readonly (int Saved, int Begun)[] slots = new (int, int)[SaveManager.SAVE_COUNT];

    public int RunsBeforeSave { get; private set; }
    public int RunsAfterSave { get; private set; }
    public int RunsLost { get; private set; }

    public void Run()
    {
        for (int kill = 0; kill < kills;)
            if (EndOne(kill % slots.Length)) kill++;
        for (int slot = 0; slot < slots.Length; slot++) EndOne(slot);           // the last ones have to be found, too
        if (RunsLost == 0) Directory.Delete(folder, recursive: true);
    }

    /// <summary>False when it was not just saving.</summary>
    bool EndOne(int slot)
    {
        using var victim = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["victim", folder, $"{slot + 1}"]) { RedirectStandardOutput = true })!;
        bool isSaving = false, isKilled = false;
        int savesLeft = Random.Shared.Next(1, MostSaves + 1);
        var save = Stopwatch.StartNew();
        while (victim.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split(' ') is not [var what, var number] || !int.TryParse(number, out int state)) continue;
            isSaving = what == SavingProcess.Saving;
            switch (what)
            {
                case SavingProcess.Saving:
                    slots[slot].Begun = state;
                    if (savesLeft-- == 0) Task.Delay(save.Elapsed * Random.Shared.NextDouble()).ContinueWith(_ => Kill());      // as long as the last one took
                    save.Restart();
                    break;
                case SavingProcess.Saved: slots[slot].Saved = state; break;
                case SavingProcess.Found or SavingProcess.Mixed or SavingProcess.Torn:
                    Judge(slot, what, state);
                    slots[slot] = (state, state);
                    break;
            }
        }
        return isKilled ? isSaving : throw new InvalidOperationException($"the game in slot {slot + 1} of {folder} ended by itself");

        void Kill()
        {
            isKilled = true;
            victim.Kill();
        }
    }

    void Judge(int slot, string what, int state)
    {
        var (saved, begun) = slots[slot];
        if (saved == begun && what == SavingProcess.Found && state == saved) return;           // nothing was being written
        if (what == SavingProcess.Found && state == saved) RunsBeforeSave++;
        else if (what == SavingProcess.Found && state == begun) RunsAfterSave++;
        else
        {
            RunsLost++;
            Console.WriteLine($"slot {slot + 1} in {folder}: {what} {state}, but {saved} was saved and {begun} begun");
        }
    }
}
